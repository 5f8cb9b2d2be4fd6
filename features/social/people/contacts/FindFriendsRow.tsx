/*
 * Shows the row that opens the friend search and owns the state behind its sheet: whether it is
 * open, whether it shows the username search, and the contact check. Where the platform has no
 * address book, the sheet goes straight to the username search.
 */
import { useInnerPage } from '@quorvex/frame'
import { addressBook } from '@quorvex/platform/contacts'
import { HStack, Icon, Text, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { Pressable } from 'react-native'
import { FindFriendsSheet } from './FindFriendsSheet'
import { useContactCheck } from './useContactCheck'

/** Opens the search for friends: among the device's contacts or, in a browser, by username. */
export function FindFriendsRow({ onFinding }: { onFinding: (isFinding: boolean) => void }) {
  // Kept here and not in the sheet, so that the result is still there when the sheet opens again.
  const check = useContactCheck()
  const [isOpen, setIsOpen] = useState(false)
  const [isSearching, setIsSearching] = useState(!addressBook)
  // Active only if the search was reached from the contacts view. Without an address book there is
  // no earlier view to return to.
  useInnerPage(isOpen && isSearching && addressBook !== undefined, () => setIsSearching(false))
  // Changes the sheet's visibility and tells the parent in one step, so the two can't drift apart.
  const show = (isShown: boolean) => {
    setIsOpen(isShown)
    onFinding(isShown)
  }
  const open = () => {
    // Clears a failed check, so the sheet starts with the explanation again. A successful check is
    // kept, and its matches show at once.
    if (check.isError) check.reset()
    setIsSearching(!addressBook)
    show(true)
  }
  const title = addressBook ? 'Find friends from your contacts' : 'Find friends by username'
  return (
    <>
      <Pressable role="button" aria-label={title} testID="find-friends" onPress={open}>
        <HStack paddingY="md">
          <Icon name={addressBook ? 'message-circle' : 'search'} color="primary" />
          <VStack flex={1} style={{ gap: 2 }}>
            <Text variant="bodyMedium" color="primary">
              {title}
            </Text>
            {addressBook && (
              <Text variant="caption" color="textSecondary">
                Your contacts stay on your device
              </Text>
            )}
          </VStack>
          <Icon name="chevron-right" size={16} color="textTertiary" />
        </HStack>
      </Pressable>
      <FindFriendsSheet
        visible={isOpen}
        onClose={() => show(false)}
        check={check}
        isSearching={isSearching}
        onSearch={() => setIsSearching(true)}
      />
    </>
  )
}

/*
 * Explains the contact check before the system's own permission dialog appears. The component
 * holds no state: FindFriendsSheet passes in the current access and a handler for each way out.
 * The access value decides only which buttons are shown, and the promises and the link to the
 * username search appear in every case.
 */
import { Button, Divider, HStack, Icon, Text, VStack } from '@quorvex/ui'
import { Pressable } from 'react-native'
import type { ContactsAccess } from './useContactsPermission'

/**
 * Pairs of a promise and its explanation. The promise is also the React key, so no two may be the
 * same. The texts describe what digests.ts and useContactCheck.ts read and send, so a change there
 * may need new wording here.
 */
const PROMISES = [
  [
    'Your contacts never leave your device',
    'We scramble each phone number and email into a code that cannot be turned back. Only those codes are sent.',
  ],
  ['We only read numbers and emails', 'Not names, not addresses, not anything else on the card.'],
  [
    'We keep nothing',
    'The matches come back and the codes are discarded. Nothing about your contacts is stored.',
  ],
  [
    'Nobody gets messaged',
    'We never contact anyone in your address book. Any invite is one you send yourself.',
  ],
] as const

type ContactsPrimerProps = {
  /**
   * Only "blocked" replaces the buttons with a way to Settings. Any other value, including
   * "unknown" before the first answer, shows "Continue" and "Not now".
   */
  access: ContactsAccess
  /**
   * Leads to the request for permission, and to the check if access is given.
   */
  onAllow: () => void
  onDecline: () => void
  /**
   * Switches the same sheet to the username search, which needs no access to the contacts.
   */
  onSearch: () => void
  /**
   * Offered when access is blocked, because asking again from the app would no longer bring up the
   * dialog.
   */
  onOpenSettings: () => void
}

/** Explains what happens with the contacts, before the system asks for permission to read them. */
export function ContactsPrimer(props: ContactsPrimerProps) {
  const { access, onAllow, onDecline, onSearch, onOpenSettings } = props
  return (
    <VStack gap="lg">
      <Text>
        We can check which of your contacts already have a Quorvex account, so you can follow them
        or challenge them directly.
      </Text>
      <Divider />
      {PROMISES.map(([promise, reason]) => (
        <HStack key={promise} align="flex-start">
          <Icon name="circle-check" color="positive" />
          <VStack flex={1} style={{ gap: 2 }}>
            <Text variant="bodyMedium">{promise}</Text>
            <Text variant="caption" color="textSecondary">
              {reason}
            </Text>
          </VStack>
        </HStack>
      ))}
      <Divider />
      {access === 'blocked' ? (
        <VStack gap="sm">
          <Text variant="caption" color="textSecondary">
            Contacts access is turned off for Quorvex. Your phone only asks once, so this has to be
            changed in Settings.
          </Text>
          <Button
            title="Open Settings"
            variant="secondary"
            fullWidth
            testID="contacts-settings"
            onPress={onOpenSettings}
          />
        </VStack>
      ) : (
        <VStack gap="sm">
          <Button
            title="Continue"
            variant="save"
            fullWidth
            testID="contacts-allow"
            onPress={onAllow}
          />
          <Button
            title="Not now"
            variant="secondary"
            fullWidth
            testID="contacts-decline"
            onPress={onDecline}
          />
        </VStack>
      )}
      <Pressable role="button" onPress={onSearch}>
        <Text variant="caption" color="link" align="center">
          You can always find people by username instead.
        </Text>
      </Pressable>
    </VStack>
  )
}

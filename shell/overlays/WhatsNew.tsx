/*
 * Shows the release notes in a sheet until the player closes it, then stores their version so that
 * they stay away until it changes.
 */
import { storeText, useStoredText } from '@quorvex/platform/storedText'
import { updates } from '@quorvex/platform/updates'
import { Button, HStack, Icon, Sheet, Text, VStack } from '@quorvex/ui'
import { useEffect } from 'react'
import { RELEASE_NOTES } from './releaseNotes'

const SEEN_KEY = 'whatsnew.last_seen_version'

export function WhatsNew() {
  // Null means that no version is stored. While it is undefined, the sheet stays hidden and
  // nothing is written.
  const seenVersion = useStoredText(SEEN_KEY)
  const cameByUpdate = updates.isEnabled && !updates.isEmbedded
  // A stored version counts as new when it differs from the current one. With none stored, the
  // notes show only if the running code came by an update and isn't the build that was installed.
  const isNew = seenVersion ? seenVersion !== RELEASE_NOTES.version : cameByUpdate
  const close = () => storeText(SEEN_KEY, RELEASE_NOTES.version)

  // Players who have just installed the app don't see the release notes.
  const isFirstStart = seenVersion === null && !cameByUpdate
  // Stores the current version without showing it, so that the next change of version differs from
  // a stored one and is shown.
  useEffect(() => {
    if (isFirstStart) storeText(SEEN_KEY, RELEASE_NOTES.version)
  }, [isFirstStart])

  return (
    <Sheet
      visible={seenVersion !== undefined && isNew}
      onClose={close}
      title={RELEASE_NOTES.title}
      size="compact"
    >
      <VStack>
        {RELEASE_NOTES.items.map(item => (
          <HStack key={item} gap="sm" align="flex-start">
            <Icon name="circle-check" size={18} color="primary" />
            <Text style={{ flex: 1 }}>{item}</Text>
          </HStack>
        ))}
        <Button title="Got it" fullWidth onPress={close} />
      </VStack>
    </Sheet>
  )
}

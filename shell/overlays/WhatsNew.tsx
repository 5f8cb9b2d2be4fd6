import { storage } from '@quorvex/platform/storage'
import { updates } from '@quorvex/platform/updates'
import { Button, HStack, Icon, Sheet, Text, VStack } from '@quorvex/ui'
import { useEffect, useState } from 'react'
import { RELEASE_NOTES } from './releaseNotes'

const SEEN_KEY = 'whatsnew.last_seen_version'

export function WhatsNew() {
  const [isOpen, setIsOpen] = useState(false)

  useEffect(() => {
    let isMounted = true
    storage.get(SEEN_KEY).then(
      seenVersion => {
        if (!isMounted) return
        const cameByUpdate = updates.isEnabled && !updates.isEmbedded
        if (seenVersion ? seenVersion !== RELEASE_NOTES.version : cameByUpdate) setIsOpen(true)
        // Nothing is new to someone who has just installed the app.
        else if (!seenVersion) rememberVersion()
      },
      () => undefined,
    )
    return () => {
      isMounted = false
    }
  }, [])

  const close = () => {
    setIsOpen(false)
    rememberVersion()
  }
  return (
    <Sheet visible={isOpen} onClose={close} title={RELEASE_NOTES.title} size="compact">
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

function rememberVersion() {
  void storage.set(SEEN_KEY, RELEASE_NOTES.version).catch(() => undefined)
}

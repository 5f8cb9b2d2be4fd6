import { HStack, Icon, Text } from '@quorvex/ui'
import { useState } from 'react'
import { Pressable } from 'react-native'
import { FeedbackSheet } from '../overlays/FeedbackSheet'

export function FeedbackButton({ variant = 'icon' }: { variant?: 'icon' | 'row' }) {
  // Unknown until the first press: most visits never need the form.
  const [isOpen, setIsOpen] = useState<boolean>()
  return (
    <>
      <Pressable role="button" aria-label="Send feedback" onPress={() => setIsOpen(true)}>
        {variant === 'icon' ? (
          <HStack padding="sm">
            <Icon name="megaphone" size={20} color="textSecondary" />
          </HStack>
        ) : (
          <HStack gap="md" paddingX="md" style={{ minHeight: 36 }}>
            <Icon name="megaphone" size={18} color="textSecondary" />
            <Text color="textSecondary">Feedback</Text>
          </HStack>
        )}
      </Pressable>
      {isOpen !== undefined && <FeedbackSheet visible={isOpen} onClose={() => setIsOpen(false)} />}
    </>
  )
}

/*
 * Opens the feedback sheet through the shared store, from an icon in the app bar or a labelled row
 * in the sidebar.
 */
import { HStack, Icon, Text } from '@quorvex/ui'
import { Pressable } from 'react-native'
import { useOpenSheets } from './openSheets'

export function FeedbackButton({ variant = 'icon' }: { variant?: 'icon' | 'row' }) {
  // The label is set for both variants, because the icon alone has no text to read out. Setting
  // `feedback` leaves `you` unchanged.
  return (
    <Pressable
      role="button"
      aria-label="Send feedback"
      onPress={() => useOpenSheets.setState({ feedback: true })}
    >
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
  )
}

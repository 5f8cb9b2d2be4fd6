/*
 * Explains the location check before the device asks for permission, and leaves the next step to
 * the caller. The texts come from a fixed list, followed by a hint about the coming prompt and two
 * buttons. The component neither requests the location nor stores an answer; it just reports which
 * button was pressed.
 */
import {
  Box,
  Button,
  HStack,
  Icon,
  type IconName,
  IconTile,
  Text,
  useTheme,
  VStack,
} from '@quorvex/ui'

/**
 * Rendered from top to bottom in this order. The icon doubles as the React key, so two reasons
 * must not share one.
 */
const REASONS: { icon: IconName; title: string; line: string }[] = [
  {
    icon: 'id-card',
    title: 'It’s the law, not a preference',
    line: 'Real-money trading is only legal in some states, so we have to confirm where you are before you order.',
  },
  {
    icon: 'lock',
    title: 'Used for one thing',
    line: 'Your coordinates are checked against the states where real-money trading is available. That’s it — never shared, never sold.',
  },
  {
    icon: 'eye',
    title: 'Only while you’re trading',
    line: '“While Using the App” is all we need. We never track you in the background.',
  },
]

/**
 * "Continue" calls `onCheck`, and the system prompt announced in the text is expected to follow
 * from there. "Not now" calls `onClose`, so that handler should not start a check.
 */
type CheckIntroProps = { onCheck: () => void; onClose: () => void }

/** Shown before the system's permission prompt: why the app needs the location, and which choice to make. */
export function CheckIntro({ onCheck, onClose }: CheckIntroProps) {
  // `IconTile` gets its background as a colour value from the theme, while the `Box` below gets
  // the role name `surfaceMuted`.
  const { colors } = useTheme().theme
  return (
    <VStack gap="lg">
      {REASONS.map(({ icon, title, line }) => (
        <HStack key={icon} align="flex-start">
          <IconTile name={icon} color="text" background={colors.surfaceMuted} />
          <VStack flex={1} style={{ gap: 2 }}>
            <Text variant="bodyMedium">{title}</Text>
            <Text variant="caption" color="textSecondary">
              {line}
            </Text>
          </VStack>
        </HStack>
      ))}
      <Box padding="md" radius="md" background="surfaceMuted">
        <HStack gap="sm" align="flex-start">
          <Icon name="info" size={16} color="textSecondary" />
          <Text variant="caption" color="textSecondary" style={{ flex: 1 }}>
            {'Next, your device will ask for location access. Choose '}
            <Text variant="caption" bold>
              Allow
            </Text>
            {' to keep trading with real money — if you block it, we can’t ask again from here.'}
          </Text>
        </HStack>
      </Box>
      <VStack gap="sm">
        <Button
          title="Continue"
          variant="save"
          size="lg"
          fullWidth
          testID="location-primer-continue"
          onPress={onCheck}
        />
        <Button title="Not now" variant="ghost" fullWidth onPress={onClose} />
        <Text variant="caption" color="textSecondary" align="center">
          We check once and remember it for a while — not on every order.
        </Text>
      </VStack>
    </VStack>
  )
}

import { useChallengeIntent } from '@quorvex/exchange/slip'
import { Avatar, HStack, Icon, Text, useTheme } from '@quorvex/ui'
import { usePathname } from 'expo-router'

/** Reminds the player of the opponent they have chosen, until they pick a market for the challenge. */
export function ChallengeIntentBar() {
  const { colors } = useTheme().theme
  const { target, clear } = useChallengeIntent()
  const isAmongChallenges = usePathname().startsWith('/h2h')
  if (!target || isAmongChallenges) return null
  return (
    <HStack
      gap="sm"
      paddingX="lg"
      paddingY="sm"
      background="surfaceMuted"
      style={{ borderBottomWidth: 1, borderBottomColor: colors.border }}
    >
      <Avatar name={target.name} size={22} />
      <Text variant="caption" color="textSecondary" numberOfLines={2} style={{ flex: 1 }}>
        {`Pick a market to challenge ${target.name}`}
      </Text>
      <Icon.Button
        icon="x"
        size={16}
        color="textTertiary"
        label={`Stop challenging ${target.name}`}
        reach={10}
        onPress={clear}
      />
    </HStack>
  )
}

import type { Id } from '@quorvex/api'
import { ReadFailed } from '@quorvex/frame'
import { useApi } from '@quorvex/frame/session'
import { Button, Card, Chip, HStack, Icon, Text, useTheme, VStack } from '@quorvex/ui'
import { router } from 'expo-router'
import { useHideOrder, useOrderIsHidden } from './hiding'
import { useTradeAudience } from './useTradeAudience'

const UNSEEN = { opacity: 0 }

const VIEWERS = {
  everyone: 'everyone',
  network: 'your network',
  groups: 'the groups you share with',
  nobody: 'nobody',
}

/** Keeps one trade from the players who would hear of it. */
export function HideTradeCard({ orderId }: { orderId: Id }) {
  const { colors } = useTheme().theme
  const { authenticated } = useApi()
  const hiding = useOrderIsHidden(orderId)
  const sharing = useTradeAudience()
  const hide = useHideOrder(orderId)
  if (!authenticated) return null
  const failed = [hiding, sharing].filter(({ isLoadingError }) => isLoadingError)
  if (failed.length > 0) {
    return (
      <ReadFailed
        message="Couldn't load whether your network sees this."
        onRetry={() => Promise.all(failed.map(({ refetch }) => refetch()))}
      />
    )
  }
  const isLoading = hiding.isLoading || sharing.isLoading
  if (!isLoading && sharing.audience === 'nobody') return <SharedWithNobody />

  const isHidden = hiding.data ?? false
  const viewers = VIEWERS[sharing.audience]
  return (
    <Card tone="sunken">
      {/* Its words take their room before it is known which they are. */}
      <VStack gap="sm" aria-hidden={isLoading} style={isLoading && UNSEEN}>
        <HStack gap="sm">
          <Icon name={isHidden ? 'lock' : 'eye'} size={16} color="textSecondary" />
          <Text variant="bodyMedium" style={{ flex: 1 }}>
            {isHidden ? `Hidden from ${viewers}` : `Visible to ${viewers}`}
          </Text>
          <Chip
            label={isHidden ? 'Unhide' : 'Hide'}
            selected={isHidden}
            disabled={isLoading}
            onPress={() => hide.mutate(!isHidden)}
            // A chip's own background is that of the card.
            style={!isHidden && { backgroundColor: colors.surface }}
          />
        </HStack>
        <Text variant="caption" color="textSecondary">
          {isHidden
            ? "This trade does not appear on the board, the game page, or in anyone's activity."
            : 'Hide just this trade without changing your overall sharing setting.'}
        </Text>
        <Text variant="caption" color="textSecondary">
          It stays in your portfolio and still counts toward your record.
        </Text>
      </VStack>
    </Card>
  )
}

function SharedWithNobody() {
  return (
    <Card tone="sunken">
      <HStack gap="sm">
        <Icon name="lock" size={16} color="textSecondary" />
        <Text variant="bodyMedium" style={{ flex: 1 }}>
          Nobody sees your trades
        </Text>
        <Button
          title="Privacy"
          size="sm"
          variant="secondary"
          onPress={() => router.push('/account/privacy')}
        />
      </HStack>
    </Card>
  )
}

/*
 * Shows whether one trade is hidden from the player's network and offers a chip that flips this.
 * The reading hook supplies the state, and the chip hands the opposite value to the writing hook.
 * Because the reading hook prefers a pending write to the loaded answer, the texts and the chip
 * can follow a press before the server has confirmed it.
 */
import type { Id } from '@quorvex/api'
import { LoadingErrorCard } from '@quorvex/frame'
import { useApi } from '@quorvex/frame/session'
import { Card, Chip, HStack, Icon, Skeleton, Text, useTheme } from '@quorvex/ui'
import { useHideOrder, useOrderIsHidden } from './hiding'

/** Lets the player hide a single trade from their followers. */
export function HideTradeCard({ orderId }: { orderId: Id }) {
  const { colors } = useTheme().theme
  const { authenticated } = useApi()
  const { data: isHidden = false, isLoading, isLoadingError, refetch } = useOrderIsHidden(orderId)
  const hide = useHideOrder(orderId)
  // Comes after the hooks, because React needs the same hooks in the same order on each render,
  // signed in or not.
  if (!authenticated) return null
  // Without this check, a failed first load would fall back to the default of false and claim that
  // the trade is visible.
  if (isLoadingError) {
    return (
      <LoadingErrorCard message="Couldn't load whether your network sees this." onRetry={refetch} />
    )
  }
  if (isLoading) {
    return (
      <Card tone="sunken">
        <Skeleton.Box height={44} />
      </Card>
    )
  }
  return (
    <Card tone="sunken" gap="sm">
      <HStack gap="sm">
        <Icon name={isHidden ? 'lock' : 'eye'} size={16} color="textSecondary" />
        <Text variant="bodyMedium" style={{ flex: 1 }}>
          {isHidden ? 'Hidden from your network' : 'Visible to your network'}
        </Text>
        <Chip
          label={isHidden ? 'Unhide' : 'Hide'}
          selected={isHidden}
          onPress={() => hide.mutate(!isHidden)}
          // A chip's default background is the same as this card's.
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
    </Card>
  )
}

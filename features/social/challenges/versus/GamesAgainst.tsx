/*
 * Lists the settled games against one opponent, with the result and the money won or lost in each.
 * The history query supplies portfolio entries, which are narrowed to those with a result and
 * converted to settled rows before they are drawn. A failed first load gives a card with a retry,
 * and a row with an order id links to that order.
 */
import { RESULT_LABELS, type SettledRow, toSettledRow } from '@quorvex/exchange/holdings'
import { LoadingErrorCard } from '@quorvex/frame'
import { Card, Divider, HStack, Icon, MoneyText, Skeleton, Text, VStack } from '@quorvex/ui'
import { Link } from 'expo-router'
import { Fragment } from 'react'
import { Pressable } from 'react-native'
import { useH2HHistory } from '../queries'

/** The settled head-to-heads against one opponent. */
export function GamesAgainst({ opponentId }: { opponentId: string }) {
  // `isLoadingError` is set only when the first load fails. If a later refetch fails, the games
  // already loaded stay on the page.
  const { data: entries = [], isLoading, isLoadingError, refetch } = useH2HHistory(opponentId)
  if (isLoadingError) {
    return <LoadingErrorCard message="Couldn't load these games." onRetry={() => void refetch()} />
  }
  if (isLoading) {
    return (
      <Card>
        <Skeleton.Box height={44} />
        <Skeleton.Box height={44} />
      </Card>
    )
  }
  // The history can also contain entries without a result, which are not settled. They are removed
  // before the conversion, so `toSettledRow` gets only entries that have one.
  const games = entries.filter(({ result_ind }) => result_ind).map(toSettledRow)
  return (
    <Card title="Games against them">
      {games.length === 0 ? (
        <Text variant="caption" color="textSecondary">
          Nothing settled yet. A game shows up here once it has finished and paid out.
        </Text>
      ) : (
        games.map((game, index) => (
          <Fragment key={`${game.entry.market_type}:${game.entry.order_context_hash}`}>
            {index > 0 && <Divider />}
            <GameRow game={game} />
          </Fragment>
        ))
      )}
    </Card>
  )
}

function GameRow({ game: { entry, pnl, result, orderId } }: { game: SettledRow }) {
  // Built once for both cases below, so a row looks the same with or without a link, apart from
  // the chevron that shows it can be opened.
  const content = (
    <HStack gap="sm" paddingY="xs" style={{ minHeight: 52 }}>
      <VStack gap="none" flex={1}>
        <Text variant="bodyMedium" numberOfLines={2}>
          {entry.title || 'Game'}
        </Text>
        <Text variant="caption" color="textSecondary">
          {RESULT_LABELS[result]}
        </Text>
      </VStack>
      <MoneyText amount={pnl} size="numSm" tone="auto" showSign />
      {orderId !== undefined && <Icon name="chevron-right" size={16} color="textTertiary" />}
    </HStack>
  )
  // Compares with undefined and not for truthiness, so an order id of 0 would still get its link.
  if (orderId === undefined) return content
  return (
    <Link
      push
      asChild
      href={{ pathname: '/portfolio/order/[id]', params: { id: String(orderId) } }}
    >
      <Pressable style={({ pressed }) => ({ opacity: pressed ? 0.7 : 1 })}>{content}</Pressable>
    </Link>
  )
}

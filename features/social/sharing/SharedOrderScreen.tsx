import { type ContestType, getOrderById, type SharedOrder } from '@quorvex/api'
import { useSportsEvent } from '@quorvex/exchange/board'
import { gainOf } from '@quorvex/exchange/money'
import { readOutcomeKey } from '@quorvex/exchange/outcomes'
import { useSlip } from '@quorvex/exchange/slip'
import { PageMeta } from '@quorvex/frame'
import { isNotFound } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import {
  Badge,
  Button,
  Card,
  ContentContainer,
  Divider,
  EmptyState,
  HStack,
  KeyValueRow,
  MoneyText,
  Skeleton,
  spacing,
  Text,
  VStack,
} from '@quorvex/ui'
import { useQuery } from '@tanstack/react-query'
import { router, useLocalSearchParams } from 'expo-router'
import { ScrollView } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { buildUrl, parseSlugId } from '../links/links'
import { useShare } from './useShare'

const openMarkets = () => router.dismissTo('/markets')

/** Where the link to an order leads: anybody may look at it, copy it and pass it on. */
export function SharedOrderScreen() {
  const { id } = useLocalSearchParams<{ id: string }>()
  const orderId = parseSlugId(id) ?? ''
  const { data: order, error, isPending, refetch } = useOrder(orderId)
  const insets = useSafeAreaInsets()
  // Also between two tries: nobody knows yet whether there is one.
  const isReading = orderId !== '' && isPending
  const link = orderId ? buildUrl('order', { id: orderId, title: order?.title }) : undefined
  const description = describe(order)

  return (
    <ScrollView contentContainerStyle={{ paddingTop: insets.top, paddingBottom: insets.bottom }}>
      <PageMeta
        title={order ? `${order.title} — ${centsOf(order)}¢ | Quorvex` : 'A trade on Quorvex'}
        description={description}
        url={link}
      />
      <ContentContainer width="narrow" style={{ gap: spacing.lg, paddingVertical: spacing.xl }}>
        <VStack align="center">
          <Badge label={isTaken(order) ? 'Trade on Quorvex' : 'Offer on Quorvex'} tone="markets" />
          {isReading && <Skeleton.Text variant="h1" width="80%" />}
          {order && (
            <Text variant="h1" align="center" role="heading" aria-level={1}>
              {order.title}
            </Text>
          )}
          {order?.contest_title && (
            <Text color="textSecondary" align="center">
              {order.contest_title}
            </Text>
          )}
        </VStack>
        {order && link ? (
          <Offer order={order} link={link} description={description} />
        ) : isReading ? null : error && !isNotFound(error) ? (
          <EmptyState title="Couldn't load this offer" onRetry={refetch} />
        ) : (
          <EmptyState
            tone="notFound"
            title="This offer is no longer available"
            description="It may have been matched, cancelled, or expired."
            actionLabel="Browse markets"
            onAction={openMarkets}
          />
        )}
      </ContentContainer>
    </ScrollView>
  )
}

function useOrder(orderId: string) {
  const { ready } = useApi()
  return useQuery({
    queryKey: ['orders', 'shared', orderId],
    queryFn: () => getOrderById(orderId),
    select: answer => answer.order,
    enabled: ready && orderId !== '',
  })
}

function centsOf({ probability = 0 }: SharedOrder): number {
  return Math.round(probability * 100)
}

/** Nobody can take it any more, though it may still be copied. */
function isTaken(order: SharedOrder | undefined): boolean {
  return order?.status === 'filled'
}

function sideOf(order: SharedOrder): string {
  const [offered, taken] = order.buy_sell_ind === 'buy' ? ['Buy', 'Bought'] : ['Sell', 'Sold']
  return isTaken(order) ? taken : offered
}

function describe(order: SharedOrder | undefined): string {
  if (!order) return 'See this offer and post your own price on Quorvex.'
  const terms = `${sideOf(order)} at ${centsOf(order)}¢`
  return order.order_context_hash
    ? `${terms} — take this side or the other one on Quorvex.`
    : `${terms} on Quorvex.`
}

const RESULTS: Record<string, string> = { win: 'Won', lose: 'Did not hit', draw: 'Push' }

type OfferProps = { order: SharedOrder; link: string; description: string }

function Offer({ order, link, description }: OfferProps) {
  const share = useShare()
  const { title = '', order_context_hash: hash = '', result_ind: result = '' } = order
  const { potential_winnings: payout = 0, probability: price = 0 } = order
  const { contestType, contestId } = readOutcomeKey(hash)
  // An order on it stays until then, as one that was begun on the board.
  const { data: contest } = useSportsEvent(contestId || undefined, contestType as ContestType)
  const copyTrade = () => {
    putInSlip(order, contest?.scheduled_datetime)
    openMarkets()
  }
  return (
    <>
      <Card tone="raised" gap="md">
        <HStack justify="space-between">
          <Badge
            label={sideOf(order)}
            tone={order.buy_sell_ind === 'buy' ? 'positive' : 'negative'}
          />
          <Text variant="numLg" color="primary">{`${centsOf(order)}¢`}</Text>
        </HStack>
        <Divider />
        {RESULTS[result] && <KeyValueRow label="Result" value={RESULTS[result]} />}
        {/* Afterwards nobody knows them here: the position may have been sold. */}
        {!result && (
          <KeyValueRow
            label="Potential winnings"
            value={<MoneyText amount={gainOf(payout, payout * price)} />}
          />
        )}
      </Card>
      <VStack gap="sm">
        {hash !== '' && <Button title="Copy this trade" size="lg" fullWidth onPress={copyTrade} />}
        <Button
          title="Share"
          variant="outline"
          size="lg"
          leftIcon="share"
          fullWidth
          onPress={() => void share({ title, message: description, link })}
        />
        <Button title="Open Quorvex" variant="link" rightIcon="arrow-right" onPress={openMarkets} />
      </VStack>
    </>
  )
}

function putInSlip({ order_context_hash, ...order }: SharedOrder, scheduledAt?: string) {
  if (!order_context_hash) return
  useSlip.getState().select({
    order_context_hash,
    title: order.title ?? '',
    price: order.probability ?? 0,
    side: order.side ?? '',
    marketDescription: order.market_description ?? '',
    contestTitle: order.contest_title ?? '',
    scheduledAt,
    available: 0,
    liquid: false,
  })
}

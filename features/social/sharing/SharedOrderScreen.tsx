/*
 * Shows one order to whoever opens its link, with its side, price and potential winnings. The id
 * from the route decides what is loaded, and the screen then shows a skeleton, the offer, a retry
 * or a notice that the offer is gone. The same helpers for price and side feed the page's
 * description, the shared message and the card, so these agree. Copying passes the order to the
 * slip's store and then leaves for the markets.
 */
import { getOrderById, type SharedOrder } from '@quorvex/api'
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

/**
 * `dismissTo` goes back to the markets if they are in the navigation history and otherwise
 * replaces this screen, so it also works when the link was the first thing opened.
 */
const openMarkets = () => router.dismissTo('/markets')

/** The page that a link to an order opens. Anyone can look at the order, copy it and share it. */
export function SharedOrderScreen() {
  const { id } = useLocalSearchParams<{ id: string }>()
  // An id that can't be parsed becomes an empty string, which disables the query. A disabled query
  // without data stays pending, so `isReading` checks for the empty id too; otherwise the skeleton
  // would never give way to the notice.
  const orderId = parseSlugId(id) ?? ''
  const { data: order, error, isPending, refetch } = useOrder(orderId)
  const insets = useSafeAreaInsets()
  // Includes the wait before a retry: until then, nobody knows whether the order exists.
  const isReading = orderId !== '' && isPending
  // Exists before the order has loaded, at first without the title, so the page's meta tags have a
  // link from the start.
  const link = orderId ? buildUrl('order', { id: orderId, title: order?.title }) : undefined
  const description = describe(order)

  return (
    <ScrollView contentContainerStyle={{ paddingTop: insets.top, paddingBottom: insets.bottom }}>
      <PageMeta
        title={
          order
            ? `${order.title || 'A trade'} — ${centsOf(order)}¢ | Quorvex`
            : 'A trade on Quorvex'
        }
        description={description}
        url={link}
      />
      <ContentContainer width="narrow" style={{ gap: spacing.lg, paddingVertical: spacing.xl }}>
        <VStack align="center">
          <Badge label="Offer on Quorvex" tone="markets" />
          {isReading && <Skeleton.Text variant="h1" width="80%" />}
          {order && (
            <Text variant="h1" align="center" role="heading" aria-level={1}>
              {order.title}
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
  // Until the session is ready, the query is disabled but pending, so the screen shows the
  // skeleton and not the notice.
  const { ready } = useApi()
  return useQuery({
    queryKey: ['orders', 'shared', orderId],
    queryFn: () => getOrderById(orderId),
    select: answer => answer.order,
    enabled: ready && orderId !== '',
  })
}

/**
 * Turns a probability into whole cents: 0.456 gives 45.6 and so 46. Rounding also removes
 * floating-point noise, since 0.29 * 100 is slightly less than 29. A missing probability counts as
 * 0.
 */
function centsOf({ probability = 0 }: SharedOrder): number {
  return Math.round(probability * 100)
}

function sideOf({ buy_sell_ind }: SharedOrder): string {
  return buy_sell_ind === 'buy' ? 'Buy' : 'Sell'
}

/**
 * Without an order, while it loads or after a failure, the text stays general. An order to buy at
 * 0.45 starts with “Buy at 45¢”.
 */
function describe(order: SharedOrder | undefined): string {
  if (!order) return 'See this offer and post your own price on Quorvex.'
  return `${sideOf(order)} at ${centsOf(order)}¢ — take this side or the other one on Quorvex.`
}

type OfferProps = { order: SharedOrder; link: string; description: string }

function Offer({ order, link, description }: OfferProps) {
  const share = useShare()
  const copyTrade = () => {
    toggleInSlip(order)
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
        <KeyValueRow
          label="Potential winnings"
          value={<MoneyText amount={order.potential_winnings ?? 0} />}
        />
      </Card>
      <VStack gap="sm">
        <Button title="Copy this trade" size="lg" fullWidth onPress={copyTrade} />
        <Button
          title="Share"
          variant="outline"
          size="lg"
          leftIcon="share"
          fullWidth
          onPress={() => void share({ title: order.title ?? '', message: description, link })}
        />
        <Button title="Open Quorvex" variant="link" rightIcon="arrow-right" onPress={openMarkets} />
      </VStack>
    </>
  )
}

function toggleInSlip({ order_context_hash, ...order }: SharedOrder) {
  // An order without this hash leaves the slip unchanged.
  if (!order_context_hash) return
  // The price goes in as a fraction, such as 0.45, not as the cents shown on the card.
  useSlip.getState().toggle({
    order_context_hash,
    title: order.title ?? '',
    price: order.probability ?? 0,
    side: order.side ?? '',
    marketDescription: order.market_description ?? '',
    contestTitle: order.contest_title ?? '',
    available: 0,
    liquid: false,
  })
}

import type { H2HChallenge } from '@quorvex/api'
import {
  gameKey,
  gameTitleFrom,
  useEventsForPortfolio,
  useH2HChallenges,
} from '@quorvex/exchange/holdings'
import { buyPrice, currencyOf } from '@quorvex/exchange/money'
import { formatOdds, useOddsFormat } from '@quorvex/exchange/odds'
import { usePlayerNames } from '@quorvex/frame/player'
import { usePrice, useWatchPrices } from '@quorvex/frame/realtime'
import {
  Badge,
  Card,
  Countdown,
  Divider,
  HStack,
  Icon,
  KeyValueRow,
  NameText,
  Text,
  VStack,
} from '@quorvex/ui'
import { Link } from 'expo-router'
import { centsText, termsOf, timeFromNow } from '../terms'
import { ActivityLink } from './ActivityLink'
import { ChallengeActions } from './ChallengeActions'
import { StakeRows } from './StakeRows'

type ChallengeCardProps = { challenge: H2HChallenge; direction: 'received' | 'sent' }

/** A challenge that waits for an answer, or waited in vain. Each action asks first. */
export function ChallengeCard({ challenge, direction }: ChallengeCardProps) {
  const { order_id, opponent } = challenge
  const { byId } = usePlayerNames([opponent?.player_id])
  const opponentName = byId.get(String(opponent?.player_id))?.name
  const isSent = direction === 'sent'
  const isExpired = challenge.status === 'expired'
  return (
    <Card gap="sm" style={{ flexGrow: 1 }}>
      <Header
        challenge={challenge}
        isSent={isSent}
        isExpired={isExpired}
        opponentName={opponentName}
      />
      <Divider />
      <Terms challenge={challenge} isExpired={isExpired} />
      {!isExpired && (
        <ChallengeActions challenge={challenge} isSent={isSent} opponentName={opponentName} />
      )}
      {isSent ? (
        <HStack gap="xs">
          <Icon name="clock" size={14} color="textSecondary" />
          <Text variant="caption" color="textSecondary" style={{ flex: 1 }}>
            {isExpired
              ? 'They did not answer in time — your stake is released.'
              : 'Waiting for them to accept or decline.'}
          </Text>
        </HStack>
      ) : (
        isExpired && (
          <Text variant="caption" color="textSecondary">
            This one lapsed before you answered. Nothing was charged.
          </Text>
        )
      )}
      {isSent && (
        <>
          <Divider />
          <ActivityLink orderId={order_id} />
        </>
      )}
    </Card>
  )
}

type HeaderProps = {
  challenge: H2HChallenge
  isSent: boolean
  isExpired: boolean
  opponentName: string | undefined
}

function Header({ challenge, isSent, isExpired, opponentName = 'Player' }: HeaderProps) {
  const inBook = useH2HChallenges().find(
    ({ order_id }) => String(order_id) === String(challenge.order_id),
  )
  const title = inBook?.title ?? challenge.title
  const fixture = useChallengeFixture(challenge, inBook?.contestTitle)
  return (
    <HStack align="flex-start">
      <VStack gap="none" flex={1}>
        <Text variant="caption" color="textSecondary">
          {isSent ? 'TO' : 'FROM'}
        </Text>
        <Link
          href={{
            pathname: '/h2h/[opponent_id]',
            params: { opponent_id: String(challenge.opponent?.player_id ?? '') },
          }}
          style={{ alignSelf: 'flex-start', maxWidth: '100%' }}
        >
          <NameText variant="h3" numberOfLines={1} name={opponentName} />
        </Link>
        {title && <Text numberOfLines={2}>{title}</Text>}
        {fixture && (
          <NameText variant="caption" color="textSecondary" numberOfLines={2} name={fixture} />
        )}
      </VStack>
      {isExpired && <Badge label="Expired" />}
    </HStack>
  )
}

/** The game it is about: the book knows it, or else it is looked up. */
function useChallengeFixture(
  { event_id, event_type }: H2HChallenge,
  contestTitle: string | undefined,
): string | undefined {
  const contest = { event_id, event_type }
  const events = useEventsForPortfolio(event_id ? [contest] : [])
  if (contestTitle || !event_id) return contestTitle
  return gameTitleFrom(events.get(gameKey(contest) ?? ''), event_id)
}

type TermsProps = { challenge: H2HChallenge; isExpired: boolean }

function Terms({ challenge, isExpired }: TermsProps) {
  const { order_context_hash: hash, market_type, expire_datetime: expiresAt } = challenge
  const { amount, price } = termsOf(challenge)
  return (
    <VStack gap="none">
      <StakeRows amount={amount} price={price} currency={currencyOf(market_type)} />
      <KeyValueRow label="Your price" value={centsText(price)} />
      <MarketNow hash={hash} />
      {expiresAt && (
        <KeyValueRow
          label={isExpired ? 'Expired' : 'Expires'}
          value={
            isExpired ? (
              <Text variant="num" color="textSecondary">
                {timeFromNow(expiresAt, Date.now())}
              </Text>
            ) : (
              <Countdown
                variant="num"
                color="textSecondary"
                to={expiresAt}
                expiredLabel="Expired"
              />
            )
          }
        />
      )}
    </VStack>
  )
}

/** Its row stands before the price is known: the buttons below it stay under the finger. */
function MarketNow({ hash }: { hash: H2HChallenge['order_context_hash'] }) {
  const oddsFormat = useOddsFormat()
  useWatchPrices([hash])
  const marketPrice = usePrice(hash)?.best_price
  const price = marketPrice === undefined ? undefined : buyPrice(marketPrice)
  return (
    <KeyValueRow
      label="Market now"
      value={
        <Text variant="num" color="textSecondary">
          {price === undefined ? '—' : `${centsText(price)} · ${formatOdds(price, oddsFormat)}`}
        </Text>
      }
    />
  )
}

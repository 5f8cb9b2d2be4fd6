import type { H2HChallenge } from '@quorvex/api'
import {
  gameKey,
  gameTitleFrom,
  useEventsForPortfolio,
  useH2HChallenges,
} from '@quorvex/exchange/holdings'
import { usePlayerNames } from '@quorvex/frame/player'
import { serviceTime } from '@quorvex/platform/serviceTime'
import {
  Badge,
  Card,
  Countdown,
  Divider,
  HStack,
  Icon,
  KeyValueRow,
  Text,
  VStack,
} from '@quorvex/ui'
import { Link } from 'expo-router'
import { centsText, timeFromNow } from '../terms'
import { ActivityLink } from './ActivityLink'
import { Answer, Withdraw } from './ChallengeActions'
import { MarketNow, Stakes } from './Figures'

type ChallengeCardProps = { challenge: H2HChallenge; direction: 'received' | 'sent' }

/** A challenge from the list of those received or sent. Each answer asks first. */
export function ChallengeCard({ challenge, direction }: ChallengeCardProps) {
  const { order_id, order_context_hash, status, opponent, expire_datetime } = challenge
  const opponentId = String(opponent?.player_id ?? '')
  const opponentName = usePlayerNames([opponentId]).byId.get(opponentId)?.name
  const isSent = direction === 'sent'
  const isExpired = status === 'expired'
  const price = Number(challenge.price) || 0
  const actionProps = { challenge, opponentName }
  return (
    <Card gap="sm" style={{ flexGrow: 1 }}>
      <HStack gap="sm" align="flex-start" justify="space-between">
        <VStack gap="none" style={{ flexShrink: 1 }}>
          <Text variant="caption" color="textSecondary">
            {isSent ? 'TO' : 'FROM'}
          </Text>
          <Link href={{ pathname: '/h2h/[opponent_id]', params: { opponent_id: opponentId } }}>
            <Text variant="h3" numberOfLines={1}>
              {opponentName ?? 'Player'}
            </Text>
          </Link>
          <Outcome challenge={challenge} />
        </VStack>
        {isExpired && <Badge label="Expired" />}
      </HStack>
      <Divider />
      <VStack gap="none">
        <Stakes
          amount={Number(challenge.amount) || 0}
          price={price}
          marketType={challenge.market_type}
        />
        <KeyValueRow
          label="Your price"
          value={
            <Text numeric variant="body">
              {centsText(price)}
            </Text>
          }
        />
        <MarketNow hash={order_context_hash} />
        {expire_datetime && <Expiry end={expire_datetime} isExpired={isExpired} />}
      </VStack>
      {!isExpired && (isSent ? <Withdraw {...actionProps} /> : <Answer {...actionProps} />)}
      {isSent ? (
        <>
          <HStack gap="xs">
            <Icon name="clock" size={14} color="textSecondary" />
            <Text variant="caption" color="textSecondary" style={{ flex: 1 }}>
              {isExpired
                ? 'They did not answer in time — your stake is released.'
                : 'Waiting for them to accept or decline.'}
            </Text>
          </HStack>
          <Divider />
          <ActivityLink orderId={order_id} />
        </>
      ) : (
        isExpired && (
          <Text variant="caption" color="textSecondary">
            This one lapsed before you answered. Nothing was charged.
          </Text>
        )
      )}
    </Card>
  )
}

/** What the challenge is about, as the player's book names it. */
function Outcome({ challenge }: { challenge: H2HChallenge }) {
  const held = useH2HChallenges().find(
    ({ order_id }) => String(order_id) === String(challenge.order_id),
  )
  const title = held?.title ?? challenge.title
  const fixture = useChallengeFixture(challenge, held?.contestTitle)
  return (
    <>
      {title && <Text numberOfLines={2}>{title}</Text>}
      {fixture && (
        <Text variant="caption" color="textSecondary" numberOfLines={1}>
          {fixture}
        </Text>
      )}
    </>
  )
}

function useChallengeFixture(challenge: H2HChallenge, contestTitle: string | undefined) {
  const games = useEventsForPortfolio([challenge])
  const key = gameKey(challenge)
  return contestTitle || (key && gameTitleFrom(games.get(key), challenge.event_id))
}

function Expiry({ end, isExpired }: { end: string; isExpired: boolean }) {
  return (
    <KeyValueRow
      label={isExpired ? 'Expired' : 'Expires'}
      value={
        isExpired ? (
          <Text variant="caption" color="textSecondary">
            {timeFromNow(end, serviceTime().getTime())}
          </Text>
        ) : (
          <Countdown variant="caption" color="textSecondary" to={end} expiredLabel="Expired" />
        )
      }
    />
  )
}

import type { H2HChallenge } from '@quorvex/api'
import type { PlayerIdentity } from '@quorvex/frame/player'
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
import { GoneButton, type Shown } from '../stableChallenges'
import { centsText, timeAgo } from '../terms'
import { ActivityLink } from './ActivityLink'
import { AnswerButtons, WithdrawButton } from './ChallengeActions'
import { MarketPrice, Stakes } from './Figures'

type ChallengeCardProps = {
  challenge: Shown<H2HChallenge>
  direction: 'received' | 'sent'
  /** Undefined while the name is unknown. */
  opponent: PlayerIdentity | undefined
  /** The outcome, as named in the player's portfolio or, if the challenge isn't there, in the challenge. */
  title: string | undefined
  game: string | undefined
}

/** A challenge from the service's lists of received and sent ones. Its buttons ask for confirmation first. */
export function ChallengeCard({ challenge, direction, opponent, title, game }: ChallengeCardProps) {
  const { order_id, order_context_hash, status, expire_datetime } = challenge
  const opponentId = String(challenge.opponent?.player_id ?? '')
  const opponentName = opponent?.name
  const isSent = direction === 'sent'
  const isExpired = status === 'expired'
  const price = challenge.price ?? 0
  const actionProps = { challenge, opponentName }
  return (
    <Card gap="sm" style={{ flexGrow: 1 }}>
      <HStack gap="sm" align="flex-start" justify="space-between">
        <VStack gap="none" style={{ flexShrink: 1 }}>
          <Text variant="caption" color="textSecondary">
            {isSent ? 'TO' : 'FROM'}
          </Text>
          <Link
            href={{ pathname: '/h2h/[opponent_id]', params: { opponent_id: opponentId } }}
            numberOfLines={1}
          >
            <Text variant="h3" numberOfLines={1}>
              {opponentName ?? 'Player'}
            </Text>
          </Link>
          {title && <Text numberOfLines={2}>{title}</Text>}
          {game && (
            <Text variant="caption" color="textSecondary" numberOfLines={1}>
              {game}
            </Text>
          )}
        </VStack>
        {isExpired && <Badge label="Expired" />}
      </HStack>
      <Divider />
      <VStack gap="none">
        <Stakes amount={challenge.amount ?? 0} price={price} marketType={challenge.market_type} />
        <KeyValueRow
          label="Your price"
          value={
            <Text numeric variant="body">
              {centsText(price)}
            </Text>
          }
        />
        <MarketPrice hash={order_context_hash} />
        {expire_datetime && <Expiry end={expire_datetime} isExpired={isExpired} />}
      </VStack>
      {!isExpired &&
        (challenge.isGone ? (
          <GoneButton orderId={order_id} />
        ) : isSent ? (
          <WithdrawButton {...actionProps} />
        ) : (
          <AnswerButtons {...actionProps} />
        ))}
      {isSent ? (
        <>
          <HStack
            gap="xs"
            style={{ opacity: challenge.isGone ? 0 : 1 }}
            aria-hidden={challenge.isGone}
          >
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

function Expiry({ end, isExpired }: { end: string; isExpired: boolean }) {
  const ago = timeAgo(end, serviceTime().getTime())
  // A challenge may end before its expiry time, for example because the game started early.
  if (isExpired && !ago) return null
  return (
    <KeyValueRow
      label={isExpired ? 'Expired' : 'Expires'}
      value={
        isExpired ? (
          <Text variant="caption" color="textSecondary">
            {ago}
          </Text>
        ) : (
          <Countdown variant="caption" color="textSecondary" to={end} expiredLabel="Expired" />
        )
      }
    />
  )
}

import type { H2HChallengeRow } from '@quorvex/exchange/holdings'
import { buyPrice, currencyOf } from '@quorvex/exchange/money'
import { formatOdds, useOddsFormat } from '@quorvex/exchange/odds'
import { ExpiryRow } from '@quorvex/exchange/orders'
import { type OddsFormat, type PlayerIdentity, usePlayerNames } from '@quorvex/frame/player'
import { usePrice, useWatchPrices } from '@quorvex/frame/realtime'
import { serviceTime } from '@quorvex/platform/serviceTime'
import {
  Avatar,
  Badge,
  type BadgeProps,
  Card,
  Divider,
  FirstLine,
  HStack,
  Icon,
  KeyValueRow,
  MoneyText,
  NameText,
  Text,
  useWholeWords,
  VStack,
} from '@quorvex/ui'
import { Link } from 'expo-router'
import { Pressable } from 'react-native'
import { centsText, timeFromNow } from '../terms'
import { ActivityLink } from './ActivityLink'
import { Answer, Withdraw } from './ChallengeActions'

/** A head-to-head, wherever it shows: who dares whom, for what, and what can be done about it. */
export function ChallengeCard({ challenge }: { challenge: H2HChallengeRow }) {
  const { order_id, direction, status, opponentId } = challenge
  const opponent = usePlayerNames([opponentId]).byId.get(opponentId ?? '')
  const isSent = direction !== 'received'
  const isPending = status === 'pending'
  const note = NOTES[isSent ? 'sent' : 'received'][status]
  const Action = isSent ? Withdraw : Answer
  return (
    <Card gap="sm" style={{ flexGrow: 1 }}>
      <Header challenge={challenge} isSent={isSent} />
      <Opponent challenge={challenge} isSent={isSent} opponent={opponent} />
      <Divider />
      <Terms challenge={challenge} />
      {isPending && <Action challenge={challenge} opponentName={opponent?.name} />}
      {note && (
        <HStack gap="xs">
          <Icon name="clock" size={14} color="textSecondary" />
          <Text variant="caption" color="textSecondary" style={{ flex: 1 }}>
            {note}
          </Text>
        </HStack>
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

const NOTES: Record<'sent' | 'received', Record<string, string | undefined>> = {
  sent: {
    pending: 'Waiting for them to accept or decline.',
    expired: 'They did not answer in time — your stake is released.',
  },
  received: { expired: 'This one lapsed before you answered. Nothing was charged.' },
}

type HeaderProps = { challenge: H2HChallengeRow; isSent: boolean }

function Header({ challenge: { title, contestTitle, status }, isSent }: HeaderProps) {
  const { onLayout, letters } = useWholeWords(title ?? '', 'h3')
  return (
    <VStack gap="none">
      <HStack gap="sm" align="flex-start">
        <FirstLine of="h3">
          <Icon name="users" size={16} color="textTertiary" />
        </FirstLine>
        {/* In full, however long: this is what the player puts money on. */}
        <Text variant="h3" onLayout={onLayout} style={[{ flex: 1 }, letters]}>
          {title}
        </Text>
        <FirstLine of="h3">
          <Badge size="sm" {...badgeOf(status, isSent)} />
        </FirstLine>
      </HStack>
      {contestTitle && (
        <NameText variant="caption" color="textSecondary" numberOfLines={2} name={contestTitle} />
      )}
    </VStack>
  )
}

function badgeOf(status: string, isSent: boolean): BadgeProps {
  if (status === 'pending') {
    return { tone: 'warning', label: isSent ? 'Waiting on them' : 'Waiting on you' }
  }
  return { label: status === 'expired' ? 'Expired' : status }
}

const ROW = { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 28 } as const

type OpponentProps = HeaderProps & { opponent: PlayerIdentity | undefined }

/** Who challenged whom; leads to everything between the two. */
function Opponent({ challenge: { opponentId, opponentName }, isSent, opponent }: OpponentProps) {
  const name = opponent?.name ?? (opponentName === 'Opponent' ? 'this player' : opponentName)
  const line = (
    <Pressable disabled={!opponentId} style={ROW}>
      <Avatar uri={opponent?.avatarUrl} name={name} size={22} />
      <Text variant="caption" color="textSecondary" numberOfLines={1} style={{ flex: 1 }}>
        {isSent ? `You challenged ${name}` : `${name} challenged you`}
      </Text>
      {opponentId && <Icon name="chevron-right" size={16} color="textTertiary" />}
    </Pressable>
  )
  if (!opponentId) return line
  return (
    <Link asChild href={{ pathname: '/h2h/[opponent_id]', params: { opponent_id: opponentId } }}>
      {line}
    </Link>
  )
}

function Terms({ challenge }: { challenge: H2HChallengeRow }) {
  const { order_context_hash, amount, price, payout, marketType, status, expiresAt } = challenge
  const oddsFormat = useOddsFormat()
  useWatchPrices([order_context_hash])
  const marketPrice = usePrice(order_context_hash)?.best_price
  const currency = currencyOf(marketType)
  const profit = Math.max(0, payout - amount)
  return (
    <VStack gap="none">
      <KeyValueRow label="You put up" value={<MoneyText amount={amount} currency={currency} />} />
      <KeyValueRow
        label="You win"
        value={
          <HStack gap="xs">
            <MoneyText amount={payout} currency={currency} />
            <Text variant="caption" color="textSecondary">{`(+${profit.toFixed(2)})`}</Text>
          </HStack>
        }
      />
      <KeyValueRow label="Your price" value={priceText(price, oddsFormat)} />
      {/* Its row stands before the price is known: the buttons below it stay under the finger. */}
      <KeyValueRow
        label="Market now"
        value={
          <Text variant="num" color="textSecondary">
            {marketPrice === undefined ? '—' : priceText(buyPrice(marketPrice), oddsFormat)}
          </Text>
        }
      />
      {status === 'pending' && expiresAt && <ExpiryRow end={expiresAt} />}
      {status === 'expired' && expiresAt && (
        <KeyValueRow
          label="Expired"
          value={
            <Text variant="num" color="textSecondary">
              {timeFromNow(expiresAt, serviceTime().getTime())}
            </Text>
          }
        />
      )}
    </VStack>
  )
}

/** Head-to-heads are agreed in cents, whatever odds the player reads. */
function priceText(price: number, oddsFormat: OddsFormat): string {
  const cents = centsText(price)
  return oddsFormat === 'cents' ? cents : `${cents} · ${formatOdds(price, oddsFormat)}`
}

import type { H2HChallengeRow } from '@quorvex/exchange/holdings'
import { buyPrice, currencyOf } from '@quorvex/exchange/money'
import { formatOdds, useOddsFormat } from '@quorvex/exchange/odds'
import { useAcceptH2H, useDeclineH2H, useWithdrawH2H } from '@quorvex/exchange/orders'
import { type OddsFormat, usePlayerNames } from '@quorvex/frame/player'
import { usePrice, useWatchPrices } from '@quorvex/frame/realtime'
import {
  Avatar,
  Badge,
  Button,
  Card,
  Countdown,
  Divider,
  FirstLine,
  HStack,
  Icon,
  KeyValueRow,
  NameText,
  Text,
  VStack,
} from '@quorvex/ui'
import { Link } from 'expo-router'
import { Pressable } from 'react-native'
import { centsText } from '../terms'
import { ActivityLink } from './ActivityLink'
import { StakeRows } from './StakeRows'

/** A head-to-head of the player's books, with what can be done about it. */
export function H2HCard({ h2h }: { h2h: H2HChallengeRow }) {
  const { order_id, direction, status, title, contestTitle } = h2h
  const isReceived = direction === 'received'
  const isPending = status === 'pending'
  return (
    <Card gap="sm" style={{ flexGrow: 1 }}>
      <VStack gap="none">
        <HStack gap="sm" align="flex-start">
          <FirstLine of="h3">
            <Icon name="users" size={16} color="textTertiary" />
          </FirstLine>
          <Text variant="h3" numberOfLines={2} style={{ flex: 1 }}>
            {title}
          </Text>
          <FirstLine of="h3">
            {isPending ? (
              <Badge
                size="sm"
                tone="warning"
                label={isReceived ? 'Waiting on you' : 'Waiting on them'}
              />
            ) : (
              <Badge size="sm" label={status} />
            )}
          </FirstLine>
        </HStack>
        <NameText variant="caption" color="textSecondary" numberOfLines={2} name={contestTitle} />
      </VStack>
      <Opponent h2h={h2h} isReceived={isReceived} />
      <Divider />
      <Terms h2h={h2h} isPending={isPending} />
      {isPending && (isReceived ? <Answer h2h={h2h} /> : <Withdraw h2h={h2h} />)}
      {!isReceived && (
        <>
          <Divider />
          <ActivityLink orderId={order_id} />
        </>
      )}
    </Card>
  )
}

const ROW = { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 28 } as const

type OpponentProps = { h2h: H2HChallengeRow; isReceived: boolean }

/** Who challenged whom; leads to everything between the two. */
function Opponent({ h2h: { opponentId, opponentName }, isReceived }: OpponentProps) {
  const { byId } = usePlayerNames([opponentId])
  const opponent = byId.get(opponentId ?? '')
  const name = opponent?.name ?? (opponentName === 'Opponent' ? 'this player' : opponentName)
  const line = (
    <Pressable disabled={!opponentId} style={ROW}>
      <Avatar uri={opponent?.avatarUrl} name={name} size={22} />
      <Text variant="caption" color="textSecondary" numberOfLines={1} style={{ flex: 1 }}>
        {isReceived ? `${name} challenged you` : `You challenged ${name}`}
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

type TermsProps = { h2h: H2HChallengeRow; isPending: boolean }

function Terms({ h2h, isPending }: TermsProps) {
  const { order_context_hash: hash, amount, price, marketType, expiresAt } = h2h
  const oddsFormat = useOddsFormat()
  useWatchPrices([hash])
  const marketPrice = usePrice(hash)?.best_price
  return (
    <VStack gap="none">
      <StakeRows amount={amount} price={price} currency={currencyOf(marketType)} />
      <KeyValueRow label="Your price" value={priceText(price, oddsFormat)} />
      <KeyValueRow
        label="Market now"
        value={
          <Text variant="num" color="textSecondary">
            {marketPrice === undefined ? '—' : priceText(buyPrice(marketPrice), oddsFormat)}
          </Text>
        }
      />
      {isPending && expiresAt && (
        <KeyValueRow
          label="Expires in"
          value={
            <Countdown variant="num" color="textSecondary" to={expiresAt} expiredLabel="Expired" />
          }
        />
      )}
    </VStack>
  )
}

/** Head-to-heads are agreed in cents, whatever odds the player reads. */
function priceText(price: number, oddsFormat: OddsFormat): string {
  return `${centsText(price)} · ${formatOdds(price, oddsFormat)}`
}

function Answer({ h2h: { order_id, marketType } }: { h2h: H2HChallengeRow }) {
  const accept = useAcceptH2H()
  const decline = useDeclineH2H()
  const isAnswering = accept.isPending || decline.isPending
  const challenge = { order_id, market_type: marketType }
  return (
    <HStack gap="sm">
      <Button
        title="Decline"
        variant="outline"
        size="sm"
        loading={decline.isPending}
        disabled={isAnswering}
        onPress={() => decline.mutate(challenge)}
        style={{ flex: 1 }}
      />
      <Button
        title="Accept"
        variant="money"
        size="sm"
        loading={accept.isPending}
        disabled={isAnswering}
        onPress={() => accept.mutate(challenge)}
        style={{ flex: 1 }}
      />
    </HStack>
  )
}

function Withdraw({ h2h: { order_id, marketType } }: { h2h: H2HChallengeRow }) {
  const withdraw = useWithdrawH2H()
  return (
    <Button
      title="Withdraw challenge"
      variant="destructive"
      size="sm"
      fullWidth
      testID="withdraw-challenge"
      loading={withdraw.isPending}
      onPress={() => withdraw.mutate({ order_id, market_type: marketType })}
    />
  )
}

/*
 * Draws one head-to-head with its title, opponent, stakes and prices, and the buttons that fit its
 * state. Direction and status decide what appears: a pending one can be answered if it was
 * received and withdrawn if it was sent, and any other status leaves no such button. A row marked
 * as gone stays on the page, but loses its action or gets a different badge. The buttons pass the
 * row itself to the mutation, and take their disabled state from the order's id.
 */
import type { H2HChallengeRow } from '@quorvex/exchange/holdings'
import { useAcceptH2H, useDeclineH2H, useWithdrawH2H } from '@quorvex/exchange/orders'
import type { PlayerIdentity } from '@quorvex/frame/player'
import {
  Avatar,
  Badge,
  type BadgeProps,
  Button,
  Card,
  Countdown,
  Divider,
  FirstLine,
  HStack,
  Icon,
  KeyValueRow,
  Text,
  useFittingFont,
  VStack,
} from '@quorvex/ui'
import { Link } from 'expo-router'
import { Pressable, View } from 'react-native'
import { AcceptButton } from '../AcceptButton'
import { useIsAnswered } from '../queries'
import { GoneButton, type Shown } from '../stableChallenges'
import { ActivityLink } from './ActivityLink'
import { MarketPrice, MarketPriceSpace, Stakes, usePriceText } from './Figures'

/**
 * The row comes with isGone, which decides between working buttons and the placeholder for a
 * challenge that is no longer open.
 */
type H2HProps = { h2h: Shown<H2HChallengeRow> }

type H2HCardProps = H2HProps & {
  /** Undefined while the name is unknown. */
  opponent: PlayerIdentity | undefined
}

/** A head-to-head from the player's portfolio. Its buttons take a single press, without confirmation. */
export function H2HCard({ h2h, opponent }: H2HCardProps) {
  const { order_id, order_context_hash, direction, status, price, expiresAt } = h2h
  const isReceived = direction === 'received'
  const isPending = status === 'pending'
  // A component, not an element: it is rendered further down, and only while the challenge is
  // pending and not gone. The hooks for answering or withdrawing therefore don't run for other
  // cards.
  const Action = isReceived ? Answer : Withdraw
  // Exactly one of MarketPrice and MarketPriceSpace renders at a time, since both test the same
  // best price. The space sits last, so a missing price leaves its gap below the other figures and
  // not between them.
  return (
    <Card gap="sm" style={{ flexGrow: 1 }}>
      <Header h2h={h2h} />
      <Opponent h2h={h2h} opponent={opponent} />
      <Divider />
      <VStack gap="none">
        <Stakes {...h2h} />
        <KeyValueRow label="Your price" value={usePriceText(price)} />
        <MarketPrice hash={order_context_hash} />
        {isPending && expiresAt && (
          <KeyValueRow
            label="Expires in"
            value={
              <Countdown
                variant="caption"
                color="textSecondary"
                to={expiresAt}
                expiredLabel="Expired"
              />
            }
          />
        )}
        <MarketPriceSpace hash={order_context_hash} />
      </VStack>
      {isPending &&
        (h2h.isGone ? <GoneButton orderId={order_id} size="sm" /> : <Action h2h={h2h} />)}
      {!isReceived && (
        <>
          <Divider />
          <ActivityLink orderId={order_id} />
        </>
      )}
    </Card>
  )
}

function Header({ h2h: { title, contestTitle, direction, status, isGone } }: H2HProps) {
  const { onLayout, fontStyle } = useFittingFont(title ?? '', 'h3')
  // A gone row keeps its last known status. If that was "accepted", the badge changes to
  // "finished". If it was "pending", the badge would still claim that somebody is being waited
  // for, so it turns invisible.
  const isFinished = isGone && status !== 'pending'
  const isHidden = isGone && status === 'pending'
  return (
    <VStack gap="none">
      <HStack gap="sm" align="flex-start">
        <FirstLine of="h3">
          <Icon name="users" size={16} color="textTertiary" />
        </FirstLine>
        {/* The title ends with the line, such as "+4.5". Don't cut it off: it says what the player accepts. */}
        <Text variant="h3" numberOfLines={4} onLayout={onLayout} style={[{ flex: 1 }, fontStyle]}>
          {title}
        </Text>
        <FirstLine of="h3">
          {/* Hidden and not removed, so that the title keeps its width and the card its height. */}
          <View aria-hidden={isHidden} style={isHidden && { opacity: 0 }}>
            <Badge size="sm" {...badgeOf(isFinished ? 'finished' : status, direction)} />
          </View>
        </FirstLine>
      </HStack>
      {contestTitle && (
        <Text variant="caption" color="textSecondary" numberOfLines={1}>
          {contestTitle}
        </Text>
      )}
    </VStack>
  )
}

/**
 * Any status but "pending" becomes the label as it stands, which is how the "finished" from the
 * header gets through. Direction matters for pending ones alone.
 */
function badgeOf(status: string, direction: H2HChallengeRow['direction']): BadgeProps {
  if (status !== 'pending') return { label: status }
  return {
    tone: 'warning',
    label: direction === 'received' ? 'Waiting on you' : 'Waiting on them',
  }
}

const ROW = { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 28 } as const

/** Says who challenged whom, and links to the page about the two players. */
function Opponent({ h2h, opponent }: H2HCardProps) {
  const { direction, opponentId, opponentName } = h2h
  // The loaded identity wins over the name in the row. "Opponent" is a placeholder there, and
  // would read badly in the sentence, so "You challenged Opponent" becomes "You challenged this
  // player".
  const name = opponent?.name ?? (opponentName === 'Opponent' ? 'this player' : opponentName)
  const line = (
    <Pressable disabled={!opponentId} style={ROW}>
      <Avatar uri={opponent?.avatarUrl} name={name} size={22} />
      <Text variant="caption" color="textSecondary" numberOfLines={1} style={{ flex: 1 }}>
        {direction === 'received' ? `${name} challenged you` : `You challenged ${name}`}
      </Text>
      {opponentId && <Icon name="chevron-right" size={16} color="textTertiary" />}
    </Pressable>
  )
  // Without an id there is no page to open. The line is then returned bare, with its press
  // disabled and no chevron.
  if (!opponentId) return line
  return (
    <Link asChild href={{ pathname: '/h2h/[opponent_id]', params: { opponent_id: opponentId } }}>
      {line}
    </Link>
  )
}

function Answer({ h2h }: H2HProps) {
  const accept = useAcceptH2H()
  const decline = useDeclineH2H()
  // Shared by both buttons, so that an answer through one also blocks the other. The spinner
  // follows each button's own mutation.
  const isAnswered = useIsAnswered(h2h.order_id)
  return (
    <HStack gap="sm">
      <Button
        title="Decline"
        variant="outline"
        size="sm"
        loading={decline.isPending}
        disabled={isAnswered}
        onPress={() => decline.mutate(h2h)}
        style={{ flex: 1 }}
      />
      <AcceptButton
        amount={h2h.amount}
        marketType={h2h.marketType}
        size="sm"
        loading={accept.isPending}
        disabled={isAnswered}
        onPay={approval => accept.mutate({ ...h2h, approval })}
      />
    </HStack>
  )
}

function Withdraw({ h2h }: H2HProps) {
  const withdraw = useWithdrawH2H()
  // Looked up by order id and not taken from the mutation, whose pending state belongs to this one
  // mounted component.
  const isAnswered = useIsAnswered(h2h.order_id)
  return (
    <Button
      title="Withdraw challenge"
      variant="destructive"
      size="sm"
      testID="withdraw-challenge"
      loading={withdraw.isPending}
      disabled={isAnswered}
      onPress={() => withdraw.mutate(h2h)}
    />
  )
}

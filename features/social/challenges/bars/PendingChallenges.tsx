import type { H2HChallenge } from '@quorvex/api'
import { payoutOf } from '@quorvex/exchange/holdings'
import { currencyOf } from '@quorvex/exchange/money'
import type { useAcceptH2H, useDeclineH2H } from '@quorvex/exchange/orders'
import { type PlayerIdentity, usePlayerNames } from '@quorvex/frame/player'
import { announce } from '@quorvex/platform/announce'
import { listenToKeyboard } from '@quorvex/platform/keyboard'
import {
  Avatar,
  Button,
  Countdown,
  Divider,
  elevation,
  formatMoney,
  HStack,
  Icon,
  layout,
  MoneyText,
  radius,
  spacing,
  Text,
  useTheme,
  VStack,
} from '@quorvex/ui'
import { Link } from 'expo-router'
import { Fragment, useEffect, useEffectEvent, useRef, useState } from 'react'
import { Pressable, View } from 'react-native'
import { AcceptButton } from '../AcceptButton'
import { useIsAnswered, usePortfolioChallenges } from '../queries'
import { GoneButton, markGone } from '../stableChallenges'
import { centsText } from '../terms'
import { challengerIds } from './challengers'

type ResponseProps = {
  /** The challenge whose "Accept" was pressed once. */
  armedId: string | undefined
  onArm: (orderId: string | undefined) => void
  accept: ReturnType<typeof useAcceptH2H>
  decline: ReturnType<typeof useDeclineH2H>
}

type PendingChallengesProps = ResponseProps & {
  headline: string
  pending: H2HChallenge[]
  onCollapse: () => void
}

const MAX_ROWS = 2

/** The expanded bar. The first challenges can be accepted or rejected right there. */
export function PendingChallenges({
  headline,
  pending,
  onCollapse,
  ...responseProps
}: PendingChallengesProps) {
  const { theme } = useTheme()
  const rows = usePortfolioChallenges()
  // Keep the rows until the panel closes, so that a press can't hit a challenge that has just moved up.
  const [firstOpened] = useState(() => pending.slice(0, MAX_ROWS))
  // Also the others, because the bar has loaded their names together.
  const { byId } = usePlayerNames(challengerIds([...firstOpened, ...pending]))
  const shown = firstOpened.map(opened => {
    const challenge = pending.find(each => each.order_id === opened.order_id) ?? markGone(opened)
    const portfolioRow = rows.find(row => String(row.order_id) === String(challenge.order_id))
    const title = portfolioRow?.title ?? 'A market on this game'
    return {
      challenge,
      title,
      contestTitle: portfolioRow?.contestTitle,
      spoken: spokenTerms(title, challenge),
    }
  })
  const dismiss = () => {
    onCollapse()
    responseProps.onArm(undefined)
  }
  const panel = useRef<View>(null)
  const handleKey = useEffectEvent((key: string) => {
    if (key === 'Escape') dismiss()
    return key === 'Escape'
  })
  useEffect(() => listenToKeyboard(panel.current, key => handleKey(key)), [])
  const announceAll = useEffectEvent(() =>
    announce([`${headline}.`, ...shown.map(each => each.spoken)].join(' '), 'polite'),
  )
  useEffect(() => announceAll(), [])
  return (
    <View
      ref={panel}
      style={[
        elevation(theme, 1),
        {
          width: '100%',
          maxWidth: layout.contentNarrow,
          gap: spacing.md,
          padding: spacing.lg,
          borderRadius: radius.lg,
        },
      ]}
    >
      <HStack gap="sm">
        <Text variant="bodyMedium" numberOfLines={1} style={{ flex: 1 }}>
          {headline}
        </Text>
        <Icon.Button
          icon="x"
          size={16}
          color="textSecondary"
          label="Dismiss"
          reach={10}
          onPress={dismiss}
        />
      </HStack>
      <VStack>
        {shown.map(({ challenge, title, contestTitle, spoken }, index) => (
          <Fragment key={challenge.order_id}>
            {index > 0 && <Divider />}
            <VStack gap="sm" role="group" aria-label={spoken}>
              <Terms
                challenge={challenge}
                title={title}
                contestTitle={contestTitle}
                opponent={byId.get(String(challenge.opponent?.player_id))}
              />
              {'isGone' in challenge ? (
                <GoneButton orderId={challenge.order_id} size="sm" />
              ) : (
                <ResponseButtons challenge={challenge} {...responseProps} />
              )}
            </VStack>
          </Fragment>
        ))}
      </VStack>
      <Link push asChild href="/h2h">
        <Pressable
          aria-label="See all challenges"
          onPress={onCollapse}
          style={{ flexDirection: 'row', alignItems: 'center', gap: spacing.xs, minHeight: 28 }}
        >
          <Text variant="label" color="link">
            {pending.length > MAX_ROWS ? `See all ${pending.length}` : 'See all challenges'}
          </Text>
          <Icon name="chevron-right" size={16} color="link" />
        </Pressable>
      </Link>
    </View>
  )
}

/** The terms of a challenge for screen readers, whose users may move from button to button. */
function spokenTerms(title: string, { amount = 0, price = 0, market_type }: H2HChallenge) {
  const currency = currencyOf(market_type)
  const payout = formatMoney(payoutOf(amount, price), { currency })
  return `${title} at ${centsText(price)}. You put up ${formatMoney(amount, { currency })} to win ${payout}.`
}

type ResponseButtonsProps = ResponseProps & { challenge: H2HChallenge }

/** "Accept" has to be pressed twice, the second time to confirm. */
function ResponseButtons({ challenge, armedId, onArm, accept, decline }: ResponseButtonsProps) {
  const order = { ...challenge, marketType: challenge.market_type }
  const orderId = String(challenge.order_id)
  const isArmed = armedId === orderId
  const isAnswered = useIsAnswered(challenge.order_id)
  const isWaiting = isAnswered || accept.isPending || decline.isPending
  return (
    <HStack gap="sm">
      <Button
        title="Reject"
        variant="secondary"
        size="sm"
        disabled={isWaiting}
        onPress={() => decline.mutate(order)}
        style={{ flex: 1 }}
      />
      <AcceptButton
        title={isArmed ? `Confirm · ${(challenge.amount ?? 0).toFixed(2)}` : 'Accept'}
        amount={challenge.amount}
        marketType={challenge.market_type}
        size="sm"
        loading={isArmed && accept.isPending}
        disabled={isWaiting}
        onConfirmFirst={isArmed ? undefined : () => onArm(orderId)}
        onPay={approval =>
          accept.mutate({ ...order, approval }, { onSettled: () => onArm(undefined) })
        }
      />
    </HStack>
  )
}

type TermsProps = {
  challenge: H2HChallenge
  title: string
  contestTitle: string | undefined
  opponent: PlayerIdentity | undefined
}

function Terms({ challenge, title, contestTitle, opponent }: TermsProps) {
  const { market_type, expire_datetime } = challenge
  const amount = challenge.amount ?? 0
  const price = challenge.price ?? 0
  const currency = currencyOf(market_type)
  return (
    <VStack gap="xs">
      <VStack gap="none">
        <Text variant="bodyMedium" numberOfLines={2}>
          {title}
        </Text>
        {contestTitle && (
          <Text variant="caption" color="textSecondary" numberOfLines={1}>
            {contestTitle}
          </Text>
        )}
      </VStack>
      <HStack gap="sm">
        <Avatar name={opponent?.name ?? 'Player'} uri={opponent?.avatarUrl} size={22} />
        <Text variant="caption" numberOfLines={1} style={{ flex: 1 }}>
          {opponent?.name ?? 'A player'}
        </Text>
        <Text variant="caption" color="textSecondary" numeric>
          {`your price ${centsText(price)}`}
        </Text>
      </HStack>
      <HStack gap="xs" style={{ flexWrap: 'wrap' }}>
        <Text variant="caption" color="textSecondary">
          You put up
        </Text>
        <MoneyText amount={amount} currency={currency} size="numSm" />
        <Text variant="caption" color="textSecondary">
          to win
        </Text>
        {/* Keeps the separator dot on the same line as the payout, so that no line starts with it. */}
        <HStack gap="xs">
          <MoneyText amount={payoutOf(amount, price)} currency={currency} size="numSm" />
          {expire_datetime && (
            <Countdown
              variant="caption"
              color="textSecondary"
              to={expire_datetime}
              prefix="·"
              expiredLabel="expired"
            />
          )}
        </HStack>
      </HStack>
    </VStack>
  )
}

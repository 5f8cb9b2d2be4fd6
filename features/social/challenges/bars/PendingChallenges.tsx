import type { H2HChallenge } from '@quorvex/api'
import { useH2HChallenges } from '@quorvex/exchange/holdings'
import { currencyOf } from '@quorvex/exchange/money'
import type { usePlayerNames } from '@quorvex/frame/player'
import {
  Avatar,
  Button,
  Countdown,
  Divider,
  elevation,
  HStack,
  Icon,
  layout,
  MoneyText,
  NameText,
  radius,
  spacing,
  Text,
  useTheme,
  VStack,
} from '@quorvex/ui'
import { router } from 'expo-router'
import { Fragment } from 'react'
import { Pressable, View } from 'react-native'
import type { useAcceptH2H, useDeclineH2H } from '../queries'
import { centsText, payoutOf, termsOf } from '../terms'

type PendingChallengesProps = {
  headline: string
  pending: H2HChallenge[]
  byId: ReturnType<typeof usePlayerNames>['byId']
  /** The challenge whose "Accept" was pressed once. */
  armedId: string | undefined
  onArm: (orderId: string | undefined) => void
  accept: ReturnType<typeof useAcceptH2H>
  decline: ReturnType<typeof useDeclineH2H>
  onCollapse: () => void
}

const MOST_ROWS = 2

/** The bar opened: the first challenges can be answered on the spot. */
export function PendingChallenges({
  headline,
  pending,
  byId,
  armedId,
  onArm,
  accept,
  decline,
  onCollapse,
}: PendingChallengesProps) {
  const { theme } = useTheme()
  const rows = new Map(useH2HChallenges().map(row => [String(row.order_id), row]))
  const isAnswering = accept.isPending || decline.isPending

  const pressAccept = (challenge: H2HChallenge) => {
    const orderId = String(challenge.order_id)
    if (armedId !== orderId) return onArm(orderId)
    accept.mutate(challenge, { onSettled: () => onArm(undefined) })
  }
  const dismiss = () => {
    onCollapse()
    onArm(undefined)
  }
  const seeAll = () => {
    onCollapse()
    router.push('/h2h')
  }
  return (
    <View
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
      {pending.slice(0, MOST_ROWS).map((challenge, place) => {
        const orderId = String(challenge.order_id)
        const inBook = rows.get(orderId)
        const isArmed = armedId === orderId
        return (
          <Fragment key={orderId}>
            {place > 0 && <Divider />}
            <VStack gap="sm">
              <Terms
                challenge={challenge}
                title={inBook?.title ?? challenge.title ?? 'A market on this game'}
                contestTitle={inBook?.contestTitle}
                opponent={byId.get(String(challenge.opponent?.player_id))}
              />
              <HStack gap="sm">
                <Button
                  title="Reject"
                  variant="secondary"
                  size="sm"
                  disabled={isAnswering}
                  onPress={() => decline.mutate(challenge)}
                  style={{ flex: 1 }}
                />
                <Button
                  title={isArmed ? `Confirm · ${termsOf(challenge).amount.toFixed(2)}` : 'Accept'}
                  variant="money"
                  size="sm"
                  loading={isArmed && accept.isPending}
                  disabled={isAnswering}
                  onPress={() => pressAccept(challenge)}
                  style={{ flex: 1 }}
                />
              </HStack>
            </VStack>
          </Fragment>
        )
      })}
      <Pressable
        role="link"
        aria-label="See all challenges"
        onPress={seeAll}
        style={{ flexDirection: 'row', alignItems: 'center', gap: spacing.xs, minHeight: 28 }}
      >
        <Text variant="label" color="link">
          {pending.length > MOST_ROWS ? `See all ${pending.length}` : 'See all challenges'}
        </Text>
        <Icon name="chevron-right" size={16} color="link" />
      </Pressable>
    </View>
  )
}

type TermsProps = {
  challenge: H2HChallenge
  title: string
  contestTitle: string | undefined
  opponent: { name: string; avatarUrl?: string } | undefined
}

function Terms({ challenge, title, contestTitle, opponent }: TermsProps) {
  const { market_type, expire_datetime: expiresAt } = challenge
  const { amount, price } = termsOf(challenge)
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
        <View style={{ flex: 1 }}>
          <NameText variant="caption" numberOfLines={1} name={opponent?.name ?? 'A player'} />
        </View>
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
        {/* The dot stays between the two: it begins no line. */}
        <HStack gap="xs">
          <MoneyText amount={payoutOf(amount, price)} currency={currency} size="numSm" />
          {expiresAt && (
            <Countdown
              variant="caption"
              color="textSecondary"
              to={expiresAt}
              prefix="·"
              expiredLabel="expired"
            />
          )}
        </HStack>
      </HStack>
    </VStack>
  )
}

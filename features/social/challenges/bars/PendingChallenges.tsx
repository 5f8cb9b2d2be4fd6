import { useAcceptanceGate } from '@quorvex/exchange/gate'
import type { H2HChallengeRow } from '@quorvex/exchange/holdings'
import { useQuietLocationCheck } from '@quorvex/exchange/location'
import { currencyOf, gainOf } from '@quorvex/exchange/money'
import { isFarAhead } from '@quorvex/exchange/orders'
import type { PlayerIdentity } from '@quorvex/frame/player'
import { serviceTime } from '@quorvex/platform/serviceTime'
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
  StillRows,
  spacing,
  Text,
  useTheme,
  VStack,
} from '@quorvex/ui'
import { router } from 'expo-router'
import { Fragment, useState } from 'react'
import { Pressable, View } from 'react-native'
import { AcceptDialog } from '../cards/AcceptDialog'
import { useToldGone } from '../cards/useToldGone'
import type { useAcceptH2H, useDeclineH2H } from '../queries'
import { centsText } from '../terms'

type Answering = {
  /** The challenge whose "Accept" was pressed once. */
  armedId: string | undefined
  onArm: (orderId: string | undefined) => void
  accept: ReturnType<typeof useAcceptH2H>
  decline: ReturnType<typeof useDeclineH2H>
}

type PendingChallengesProps = Answering & {
  headline: string
  pending: H2HChallengeRow[]
  byId: Map<string, PlayerIdentity>
  onCollapse: () => void
}

const MOST_ROWS = 2

/** The bar opened: the first challenges can be answered on the spot. */
export function PendingChallenges({
  headline,
  pending,
  byId,
  onCollapse,
  ...answering
}: PendingChallengesProps) {
  const { theme } = useTheme()
  useQuietLocationCheck()
  const shown = pending.slice(0, MOST_ROWS)
  const dismiss = () => {
    onCollapse()
    answering.onArm(undefined)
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
      <StillRows ids={shown.map(({ order_id }) => order_id)}>
        {shown.map((challenge, place) => {
          const opponent = byId.get(challenge.opponentId ?? '')
          return (
            <Fragment key={challenge.order_id}>
              {place > 0 && <Divider />}
              <VStack gap="sm">
                <Terms challenge={challenge} opponent={opponent} />
                <Answers challenge={challenge} opponentName={opponent?.name} {...answering} />
              </VStack>
            </Fragment>
          )
        })}
      </StillRows>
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

type AnswersProps = Answering & { challenge: H2HChallengeRow; opponentName: string | undefined }

/** "Accept" takes two presses, or leads to what must be settled before. */
function Answers({ challenge, opponentName, armedId, onArm, accept, decline }: AnswersProps) {
  const orderId = String(challenge.order_id)
  const gate = useAcceptanceGate(challenge.amount, challenge.marketType)
  const [isAsked, setIsAsked] = useState(false)
  const isArmed = armedId === orderId
  // Once sent, the answer tells what became of it.
  useToldGone(orderId, isAsked || (isArmed && !accept.isPending))
  const isAnswering = accept.isPending || decline.isPending

  const pressAccept = () => {
    // The check that runs is awaited on the way.
    if (!gate.canSpend && gate.kind !== 'location_checking') setIsAsked(true)
    else if (isArmed) accept.mutate(challenge, { onSettled: () => onArm(undefined) })
    else onArm(orderId)
  }
  return (
    <HStack gap="sm">
      <Button
        title="Reject"
        variant="secondary"
        size="sm"
        disabled={isAnswering}
        onPress={() => {
          if (isArmed) onArm(undefined)
          decline.mutate(challenge)
        }}
        style={{ flex: 1 }}
      />
      <Button
        title={isArmed ? `Confirm · ${challenge.amount.toFixed(2)}` : 'Accept'}
        variant="money"
        size="sm"
        loading={isArmed && accept.isPending}
        disabled={isAnswering}
        onPress={pressAccept}
        style={{ flex: 1 }}
      />
      <AcceptDialog
        visible={isAsked}
        onClose={() => setIsAsked(false)}
        challenge={challenge}
        opponentName={opponentName}
        accept={accept}
      />
    </HStack>
  )
}

type TermsProps = { challenge: H2HChallengeRow; opponent: PlayerIdentity | undefined }

function Terms({ challenge, opponent }: TermsProps) {
  const { title, contestTitle, amount, price, payout, marketType, expiresAt } = challenge
  const currency = currencyOf(marketType)
  return (
    <VStack gap="xs">
      <VStack gap="none">
        <Text variant="bodyMedium" numberOfLines={2}>
          {title ?? 'A market on this game'}
        </Text>
        {contestTitle && (
          <NameText variant="caption" color="textSecondary" numberOfLines={1} name={contestTitle} />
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
          <MoneyText amount={gainOf(payout, amount)} currency={currency} size="numSm" />
          {expiresAt && !isFarAhead(new Date(expiresAt), serviceTime()) && (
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

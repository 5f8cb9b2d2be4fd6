import type { Id } from '@quorvex/api'
import { formatMaxPrice, formatOdds, useOddsFormat } from '@quorvex/exchange/odds'
import type { OrderOutcome } from '@quorvex/exchange/orders'
import { PushPrimer } from '@quorvex/features/notifications'
import { navigateFromOverlay } from '@quorvex/frame'
import {
  fadeInContent,
  ResultMark,
  replaceText,
  StageDots,
  slideUp,
  WaitingMark,
} from '@quorvex/frame/progress'
import { Announced } from '@quorvex/platform/Announced'
import { focusInto } from '@quorvex/platform/focusInto'
import {
  AnimatedView,
  Button,
  HStack,
  MoneyText,
  spacing,
  Text,
  useBreakpoint,
  useMotion,
  useTheme,
  VStack,
} from '@quorvex/ui'
import { router, usePathname } from 'expo-router'
import { useEffect, useEffectEvent, useRef } from 'react'
import { ScrollView, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { ResultBox } from './ResultBox'
import { describeFailure, describeOutcome } from './resultTexts'
import { orderTotal, type SentOrder } from './sentOrder'
import { STAGES, stageAt } from './stages'
import { useStage } from './useStage'

/** In lower windows, such as phones in landscape, only the text is shown: there is no space for the icon. */
const MIN_HEIGHT_FOR_ICON = 480

type OrderFlowOverlayProps = {
  sent: SentOrder
  outcome: OrderOutcome
  orderId?: Id
  /** The service hasn't responded yet. */
  isSubmitting: boolean
  error?: string
  /** Returns to the ticket, so that the player can retry the order. Undefined if it may have been placed. */
  onRetry: (() => void) | undefined
  /** Called once the outcome is shown. */
  onSeen: () => void
  onClose: () => void
}

/** Covers the ticket after the player has sent the order, until they close it. */
export function OrderFlowOverlay({
  sent,
  outcome,
  orderId,
  isSubmitting,
  error,
  onRetry,
  onSeen,
  onClose,
}: OrderFlowOverlayProps) {
  const { at, mode, priceCents, ceiling, basis, opponentId } = sent
  const { colors } = useTheme().theme
  const { reduced } = useMotion()
  const { isDesktopFull } = useBreakpoint()
  const { bottom } = useSafeAreaInsets()
  const isLow = useWindowDimensions().height < MIN_HEIGHT_FOR_ICON
  const format = useOddsFormat()
  const formatPrice = (cents = 0) => formatOdds(cents / 100, format, { placeholder: '' })
  const orderPrice =
    formatPrice(priceCents) + (ceiling ? ` (${formatMaxPrice(ceiling, format)})` : '')

  const hasFailed = error !== undefined
  const stage = useStage(mode, at, hasFailed)
  // Stay at the first stage until the service has responded. The next ones say that the order was accepted.
  const step = isSubmitting ? 0 : stage
  const stageCount = STAGES[mode].length
  const hasOutcome = !isSubmitting && (mode === 'challenge' || outcome.kind !== 'working')
  const isDone = !hasFailed && step === stageCount && hasOutcome
  const hasTraded = outcome.filledAmount > 0
  const isGood = mode === 'challenge' || hasTraded
  const total = isDone
    ? orderTotal(sent, outcome)
    : { amount: sent.amount, price: sent.averagePrice }

  const text = hasFailed
    ? describeFailure(mode, error, onRetry !== undefined)
    : isDone
      ? describeOutcome(mode, outcome, {
          price: orderPrice,
          fill: formatPrice(outcome.filledPriceCents),
          basis,
        })
      : stageAt(mode, step)

  const reportSeen = useEffectEvent(onSeen)
  useEffect(() => {
    if (isDone) reportSeen()
  }, [isDone])

  // Announce only the first stage and the outcome. A screen reader takes longer to read a stage than it is
  // shown, so announcing all of them would delay the outcome. Failures are announced by a toast.
  const TextContainer = !hasFailed && (isDone || step === 0) ? Announced : View

  const summaryRow = useRef<View>(null)
  // The ticket below is locked and loses the focus. Move it here, or Tab would start again at the top of the
  // page.
  useEffect(() => focusInto(summaryRow.current), [])

  return (
    <AnimatedView
      style={[
        StyleSheet.absoluteFill,
        // The same background as the sheet or the rail that this covers.
        { backgroundColor: isDesktopFull ? colors.surface : colors.raised },
        !reduced && slideUp,
      ]}
    >
      <AnimatedView
        style={[
          { flex: 1, padding: spacing.lg, paddingBottom: spacing.lg + bottom },
          !reduced && fadeInContent,
        ]}
      >
        <HStack ref={summaryRow} tabIndex={-1} gap="xs" justify="center">
          <MoneyText amount={total.amount} />
          <Text color="textSecondary">{`at ${formatOdds(total.price, format)}`}</Text>
        </HStack>
        <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={CENTRED}>
          {isLow ? null : hasFailed ? (
            <ResultMark key="failed" icon="circle-alert" color="negative" />
          ) : !isDone ? (
            <WaitingMark />
          ) : isGood ? (
            <ResultMark icon="circle-check" color="positive" />
          ) : (
            <ResultMark icon="clock" color="textSecondary" />
          )}
          {/* The key replays the animation for each new headline. A late fill only updates the last one. */}
          <TextContainer key={isDone ? 'done' : text.headline}>
            <AnimatedView style={[{ minHeight: 44, gap: spacing.xs }, !reduced && replaceText]}>
              <Text variant="h3" align="center" numberOfLines={2}>
                {text.headline}
              </Text>
              <Text color="textSecondary" align="center">
                {text.detail}
              </Text>
            </AnimatedView>
          </TextContainer>
          {!isLow && !hasFailed && <StageDots count={stageCount} current={step} filled={step} />}
          {isDone && mode !== 'challenge' && (
            <>
              {hasTraded && (
                <ResultBox outcome={outcome} isSale={mode === 'sell'} restingPrice={orderPrice} />
              )}
              <PushPrimer moment="resting-order" />
            </>
          )}
        </ScrollView>
        {hasFailed ? (
          <VStack justify="center" style={isLow && { flexDirection: 'row' }}>
            {onRetry ? (
              <Button title="Try again" variant="money" size="lg" fullWidth onPress={onRetry} />
            ) : (
              <Button
                title="Open your portfolio"
                size="lg"
                fullWidth
                onPress={() => navigateFromOverlay(onClose, () => router.navigate('/portfolio'))}
              />
            )}
            <Button title="Back" variant="secondary" fullWidth onPress={onClose} />
          </VStack>
        ) : (
          <VStack justify="center" style={isLow && { flexDirection: 'row' }}>
            <Button
              title="Done"
              variant="save"
              size="lg"
              fullWidth
              disabled={!isDone}
              onPress={onClose}
            />
            <DetailsButton
              opponentId={mode === 'challenge' ? opponentId : undefined}
              orderId={orderId}
              isDisabled={!isDone}
              onClose={onClose}
            />
          </VStack>
        )}
      </AnimatedView>
    </AnimatedView>
  )
}

/** Centres the content, which scrolls if it doesn't fit on a small phone. */
const CENTRED: ViewStyle = {
  flexGrow: 1,
  alignItems: 'center',
  justifyContent: 'center',
  gap: spacing.lg,
  paddingVertical: spacing.lg,
}

type DetailsButtonProps = {
  opponentId: string | undefined
  orderId: Id | undefined
  isDisabled: boolean
  onClose: () => void
}

/** A button that opens the page of the order or the challenge. */
function DetailsButton({ opponentId, orderId, isDisabled, onClose }: DetailsButtonProps) {
  const path = usePathname()
  if (opponentId === undefined && orderId === undefined) return null
  const open = () => {
    // The player may have started a sale on this very page.
    if (path === `/portfolio/order/${orderId}`) return onClose()
    navigateFromOverlay(onClose, () =>
      router.push(
        opponentId === undefined
          ? { pathname: '/portfolio/order/[id]', params: { id: String(orderId) } }
          : { pathname: '/h2h/[opponent_id]', params: { opponent_id: opponentId } },
      ),
    )
  }
  return (
    <Button
      title={opponentId === undefined ? 'View this order' : 'View challenge'}
      variant="secondary"
      fullWidth
      disabled={isDisabled}
      onPress={open}
    />
  )
}

/*
 * Shows one flash market and sends the player's stakes to it. The stake lives here as text:
 * PoolCard edits it through a callback, and the amount parsed from it feeds the quote, the money
 * gate, the limits and the labels of the rows. Pressing a row sends that amount at once, together
 * with the gate's approval. What the player has staked so far is summed from the entries in
 * `detail`, so new stakes show up when `detail` changes.
 */
import type { Id } from '@quorvex/api'
import { engagementIdOf, useFlashStake } from '@quorvex/exchange/engagements'
import { useMoneyGate } from '@quorvex/exchange/gate'
import { parseLeadingAmount } from '@quorvex/exchange/money'
import { useBalance } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import {
  Badge,
  Card,
  EmptyState,
  HStack,
  ListRow,
  SectionHeader,
  Text,
  tapFeedback,
  usePressCover,
  VStack,
} from '@quorvex/ui'
import { router } from 'expo-router'
import { useState } from 'react'
import { Failure } from '../../Failure'
import type { PlayProps } from '../playProps'
import {
  describeOutcome,
  describeSettled,
  formatCoins,
  isDecided,
  isWithin,
  type Position,
  positionOn,
  stakeBounds,
  suggestedStake,
} from './market'
import { PoolCard } from './PoolCard'
import { useQuote } from './useQuote'

/** Players stake on the answers to one question. Those who are right share the pool. */
export function FlashPlay({ detail: { engagement, detail }, canPlay }: PlayProps<'flash'>) {
  const { outcomes = [], pool_total = 0, winning_outcome_id: winner } = detail
  const bounds = stakeBounds(detail)
  // The suggestion is computed on the first render only, so later changes to the bounds leave the
  // text alone. A minimum of 7.5 starts at '7.5', a minimum of 1 at '5'.
  const [stakeText, setStakeText] = useState(() => suggestedStake(bounds))
  const amount = parseLeadingAmount(stakeText)
  const marketId = engagementIdOf(engagement)
  const decided = isDecided(detail)
  // A missing `is_open` counts as closed, and a winner or a void reason closes the market even if
  // `is_open` is still true.
  const canStake = canPlay && detail.is_open === true && !decided
  // A stake of 0 makes `useQuote` return undefined, so the rows then show only the share of the
  // pool. The pool total is passed in because a change in it triggers a refetch.
  const quote = useQuote(marketId, canPlay ? amount : 0, pool_total)
  const stake = useFlashStake(engagement.engagement_key)
  const { authenticated } = useApi()
  // Until the balance has loaded, it doesn't limit the stake.
  const { free_market_balance: purse = Infinity } = useBalance().data ?? {}
  const decision = useMoneyGate(amount, { marketType: 'FREE', usesDefaultBalance: true })
  // The gate counts only for signed-in players. Signed-out players keep pressable rows, because
  // the press is what takes them to sign-in. `purse` isn't checked here; it only shapes the hints
  // in PoolCard.
  const isStakeAllowed = isWithin(amount, bounds) && (!authenticated || decision.canSpend)
  const { cover, pressCover } = usePressCover()

  // This return must stay below the hooks. Otherwise their number would change between renders
  // when the first outcomes arrive, which React doesn't allow.
  if (outcomes.length === 0) {
    return (
      <EmptyState
        icon="flash"
        title="No outcomes yet"
        description="This flash market hasn't published its choices."
      />
    )
  }

  const placeStake = (flash_market_outcome_id: Id) => {
    tapFeedback()
    // Comes before the gate check, since a signed-out player may reach this point without the
    // gate's consent.
    if (!authenticated) return router.push('/(auth)/sign-in')
    if (!decision.canSpend) return
    // `amount` comes after the spread, so it wins over any amount in the approval and equals the
    // `stake` sent beside it.
    const payment = { ...decision.approval, amount }
    stake.mutate({ flash_market_id: marketId, flash_market_outcome_id, stake: amount, payment })
  }
  return (
    // Each stake changes the texts, which moves the outcomes up or down. A press on one pays at once.
    <VStack gap="lg" onLayout={cover}>
      <PoolCard
        detail={detail}
        stake={amount}
        stakeText={stakeText}
        onStakeText={setStakeText}
        canStake={canStake}
        purse={purse}
        quote={quote}
      />
      <VStack gap="sm">
        <SectionHeader title={decided ? 'Result' : 'Back an outcome'} />
        <Card padding="xs">
          {outcomes.map(outcome => {
            const { flash_market_outcome_id: id, label } = outcome
            const mine = positionOn(detail, id).staked
            // Ids are compared as strings, so 7 matches '7'. A voided market without a winner is
            // decided too, and then every row gets the dash.
            const hasWon = winner != null && String(winner) === String(id)
            return (
              <ListRow
                key={id}
                onLayout={cover}
                title={label}
                // Show the whole text, because a press pays without a confirmation.
                lines={6}
                subtitle={
                  decided ? describeSettled(outcome) : describeOutcome(outcome, mine, quote)
                }
                highlighted={mine > 0 || stake.backed.has(String(id))}
                disabled={!canStake || !isStakeAllowed}
                // Disabled rows are dimmed, but a result should be easy to read.
                style={decided && { opacity: 1 }}
                trailing={
                  decided ? (
                    <Badge {...(hasWon ? { label: 'WON', tone: 'positive' } : { label: '—' })} />
                  ) : (
                    <Badge
                      label={`Back Z${amount}`}
                      tone={canStake && isStakeAllowed ? 'primary' : 'neutral'}
                    />
                  )
                }
                onPress={() => placeStake(id)}
                testID={`flash-outcome-${id}`}
              />
            )
          })}
        </Card>
        {pressCover}
      </VStack>
      <PositionCard position={positionOn(detail)} decided={decided} />
      <Failure error={stake.error} />
    </VStack>
  )
}

function PositionCard({ position, decided }: { position: Position; decided: boolean }) {
  const { staked, returned } = position
  // Without a stake there is nothing to report, so the card takes no space.
  if (staked <= 0) return null
  // With 10 staked, a return of 12 gives UP, 4 gives PART and 0 gives DOWN. Getting exactly 10
  // back is PART as well. Entries without a payout count as 0, so the badge is rendered only once
  // the market is decided.
  const outcome =
    returned > staked
      ? ({ label: 'UP', tone: 'positive' } as const)
      : returned > 0
        ? ({ label: 'PART', tone: 'neutral' } as const)
        : ({ label: 'DOWN', tone: 'negative' } as const)
  return (
    <Card>
      <HStack justify="space-between">
        <VStack gap="none" flex={1}>
          <Text variant="caption" color="textSecondary">
            Your position
          </Text>
          <Text variant="bodyMedium">
            {`Staked ${formatCoins(staked)}${decided ? ` · returned ${formatCoins(returned)}` : ''}`}
          </Text>
        </VStack>
        {decided && <Badge {...outcome} />}
      </HStack>
    </Card>
  )
}

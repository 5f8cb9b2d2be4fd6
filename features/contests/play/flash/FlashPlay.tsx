import type { Id } from '@quorvex/api'
import { engagementIdOf, useEngagement, useFlashStake } from '@quorvex/exchange/engagements'
import { leadingAmount } from '@quorvex/exchange/money'
import { useSideAnswer } from '@quorvex/frame'
import { errorMessage } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import {
  Badge,
  Card,
  EmptyState,
  HStack,
  ListRow,
  SectionHeader,
  Skeleton,
  Text,
  tapFeedback,
  VStack,
} from '@quorvex/ui'
import { router, useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import type { PlayProps } from '../playProps'
import {
  coins,
  describeOutcome,
  describeSettled,
  firstStake,
  isDecided,
  isWithin,
  type Position,
  positionOn,
  stakeBounds,
} from './market'
import { PoolCard } from './PoolCard'
import { useQuote } from './useQuote'

/** Others change the pool, and with it what a stake returns. */
const POOL_FRESH_MS = 5_000

/** One question, and a pool that goes to those who back the right answer. */
export function FlashPlay({ detail: { engagement, detail }, canPlay }: PlayProps<'flash'>) {
  const { outcomes = [], pool_total = 0, winning_outcome_id: winner } = detail
  useEngagement(engagement.engagement_key, canPlay ? POOL_FRESH_MS : undefined)
  const bounds = stakeBounds(detail)
  const { stake: typedBefore } = useLocalSearchParams<{ stake?: string }>()
  const [firstText] = useState(() => typedBefore ?? firstStake(bounds))
  const [stakeText, setStakeText] = useState(firstText)
  const amount = leadingAmount(stakeText)
  const marketId = engagementIdOf(engagement)
  const decided = isDecided(detail)
  const canStake = canPlay && detail.is_open === true && !decided
  const { quote, read } = useQuote(marketId, canStake ? amount : 0, pool_total)
  const stake = useFlashStake()
  const { authenticated } = useApi()
  // One tap stakes: the outcomes wait for the first quote, which would move them under the finger.
  // One that is late shows once the player changes the stake.
  const [isReady, setIsReady] = useState(false)
  const firstQuote = useSideAnswer(read, !isReady)
  if (!isReady && firstQuote === 'here') setIsReady(true)
  if (firstQuote === 'awaited') return <Skeleton.List count={3} height={120} />
  const shownQuote = firstQuote === 'late' && stakeText === firstText ? undefined : quote

  if (outcomes.length === 0) {
    return (
      <EmptyState
        icon="flash"
        title="No outcomes yet"
        description="This flash market hasn't published its choices."
      />
    )
  }

  const back = (flash_market_outcome_id: Id) => {
    tapFeedback()
    if (!authenticated) {
      // The page is read anew for the player who comes back.
      router.setParams({ stake: stakeText })
      return router.push('/(auth)/sign-in')
    }
    stake.mutate({ flash_market_id: marketId, flash_market_outcome_id, stake: amount })
  }
  const isSending = (id: Id) =>
    stake.isPending && String(stake.variables.flash_market_outcome_id) === String(id)
  return (
    <VStack gap="lg">
      <PoolCard
        detail={detail}
        isDraft={engagement.status === 'draft'}
        stake={amount}
        stakeText={stakeText}
        onStakeText={setStakeText}
        canStake={canStake}
        quote={shownQuote}
      />
      <VStack gap="sm">
        <SectionHeader title={decided ? 'Result' : 'Back an outcome'} />
        <Card padding="xs">
          {outcomes.map(outcome => {
            const { flash_market_outcome_id: id, label } = outcome
            const mine = positionOn(detail, id).staked
            const hasWon = winner != null && String(winner) === String(id)
            return (
              <ListRow
                key={id}
                title={label}
                subtitle={
                  decided ? describeSettled(outcome) : describeOutcome(outcome, mine, shownQuote)
                }
                selected={mine > 0}
                disabled={!canStake || !isWithin(amount, bounds)}
                // A result is there to be read.
                style={decided && { opacity: 1 }}
                trailing={
                  decided ? (
                    <Badge {...(hasWon ? { label: 'WON', tone: 'positive' } : { label: '—' })} />
                  ) : (
                    <Badge
                      label={isSending(id) ? 'Staking…' : `Back Z${amount}`}
                      tone={canStake ? 'primary' : 'neutral'}
                    />
                  )
                }
                onPress={() => back(id)}
                testID={`flash-outcome-${id}`}
              />
            )
          })}
        </Card>
      </VStack>
      <PositionCard position={positionOn(detail)} decided={decided} />
      {stake.error && !decided && <Text color="negative">{errorMessage(stake.error)}</Text>}
    </VStack>
  )
}

function PositionCard({ position, decided }: { position: Position; decided: boolean }) {
  const { staked, returned } = position
  if (staked <= 0) return null
  const outcome =
    returned > staked
      ? ({ label: 'UP', tone: 'positive' } as const)
      : returned === staked
        ? ({ label: 'REFUNDED', tone: 'neutral' } as const)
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
            {`Staked ${coins(staked)}${decided ? ` · returned ${coins(returned)}` : ''}`}
          </Text>
        </VStack>
        {decided && <Badge {...outcome} />}
      </HStack>
    </Card>
  )
}

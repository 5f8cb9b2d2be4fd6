/*
 * Shows the size of the pool, the stake field while staking is possible, and a text on how returns
 * work until the market is decided. It holds no state: typing and the quick buttons both report
 * text to the parent, which passes back the new text and the amount parsed from it. The limits are
 * derived from `detail` again here, by the same function that the parent uses.
 */
import type { FlashDetail } from '@quorvex/api'
import { roundToCents } from '@quorvex/exchange/money'
import { selectedState } from '@quorvex/platform/selectedState'
import { Button, Card, Field, HStack, StatTile, Text, VStack } from '@quorvex/ui'
import {
  formatCoins,
  isDecided,
  isWithin,
  type Quote,
  type StakeBounds,
  stakeBounds,
  toPercent,
} from './market'

/**
 * Buttons outside the limits or above the balance are left out. With a minimum of 7.5 and a
 * balance of 20, only 10 remains.
 */
const QUICK_STAKES = [5, 10, 25]

type PoolCardProps = {
  detail: FlashDetail
  stake: number
  stakeText: string
  onStakeText: (text: string) => void
  canStake: boolean
  /** The player's balance. Infinity until it has loaded. */
  purse: number
  quote?: Quote
}

/** The size of the pool, and a field for the player's stake. */
export function PoolCard({ detail, canStake, quote, ...staking }: PoolCardProps) {
  // With no minimum pool, `needed` is 0, so the shortfall text is skipped and nothing is divided
  // by 0. A pool of 40 with 100 needed is 60 short, at 40%.
  const { pool_total: pool = 0, minimum_pool: needed = 0, void_reason } = detail
  return (
    <Card gap="md">
      <StatTile label="Pool" value={formatCoins(pool)} />
      {canStake && <StakeField {...staking} bounds={stakeBounds(detail)} />}
      {!isDecided(detail) && <HowItPays stake={staking.stake} quote={quote} />}
      {pool < needed && (
        <Text variant="caption" color="warning">
          {`${formatCoins(roundToCents(needed - pool))} short of the ${formatCoins(needed)} needed to run (${toPercent(pool / needed)}%) — everyone is refunded below that.`}
        </Text>
      )}
      {void_reason && (
        <Text color="negative">{`Voided — ${void_reason}. Every stake was refunded in full.`}</Text>
      )}
    </Card>
  )
}

type StakeFieldProps = Pick<PoolCardProps, 'stake' | 'stakeText' | 'onStakeText' | 'purse'> & {
  bounds: StakeBounds
}

function StakeField({ stake, stakeText, onStakeText, purse, bounds }: StakeFieldProps) {
  const { min, max } = bounds
  // `stakeBounds` turns a maximum of 0 into undefined, so that case shows only the minimum.
  const rule = max ? `Stake between Z${min} and Z${max}` : `Minimum stake is Z${min}`
  // While `purse` is Infinity this can't be true. The field prefers the range rule: a stake that
  // breaks both limits shows the rule, not the balance.
  const tooMuch = stake > purse ? `That's more than your ${formatCoins(purse)} balance.` : undefined
  return (
    <VStack gap="sm">
      <Field
        label="Your stake"
        variant="number"
        value={stakeText}
        onChangeText={onStakeText}
        placeholder={String(min)}
        error={isWithin(stake, bounds) ? tooMuch : rule}
        testID="flash-amount"
      />
      <HStack gap="sm">
        {QUICK_STAKES.filter(amount => isWithin(amount, bounds) && amount <= purse).map(amount => (
          <Button
            key={amount}
            title={`Z${amount}`}
            size="sm"
            variant={amount === stake ? 'primary' : 'outline'}
            {...selectedState(amount === stake)}
            onPress={() => onStakeText(String(amount))}
          />
        ))}
      </HStack>
    </VStack>
  )
}

function HowItPays({ stake, quote }: { stake: number; quote?: Quote }) {
  // `rake_pct` is a fraction: 0.1 reads as 10%. With 105 in the pool afterwards and a rake of
  // 10.5, 94.50 is paid out. Without a quote, the zeros hide the fee texts. The text below prefers
  // the quote's own stake, so that it matches the returns in the rows.
  const { rake_pct = 0, rake = 0, pool_total_after: after = 0 } = quote ?? {}
  const fee = rake_pct > 0 ? ` and the ${toPercent(rake_pct)}% fee` : ''
  return (
    <VStack gap="xs">
      <Text variant="caption" color="textSecondary">
        {`Every stake fills — there's no one to match against. Returns below are what your Z${quote?.stake ?? stake} would actually pay, after your stake joins the pool${fee}. They move as others back in.`}
      </Text>
      {rake_pct > 0 && (
        <Text variant="caption" color="textSecondary">
          {`Pool would be ${formatCoins(after)} · ${formatCoins(rake)} fee · ${formatCoins(roundToCents(after - rake))} paid out`}
        </Text>
      )}
    </VStack>
  )
}

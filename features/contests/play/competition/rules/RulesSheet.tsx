/*
 * Lays out the rules of one contest as four sections: entry, picks, scoring and payout. RulesSheet
 * draws entry and scoring itself and hands the contest's detail to PickRules and PayoutRules,
 * along with the market type that money needs to format amounts. Rows whose value is missing or
 * zero are mostly left out, so the sheet shortens with the contest. The wording for picks depends
 * on isWager, while the scoring text depends on scoring_mode alone.
 */
import type { CompetitionDetail, MarketType } from '@quorvex/api'
import { money } from '@quorvex/exchange/engagements'
import { Badge, Divider, HStack, KeyValueRow, Sheet, Text, VStack } from '@quorvex/ui'
import type { RulesSheetProps } from '../../playProps'
import { PlatformFee, RulesFact, RulesNote, RulesSection } from '../../RulesText'
import { isWager, PAYOUT_MODES, pickBounds, tierSentence } from './rules'

/** Explains what entering costs, how picks are made, and how they are scored and paid. */
export function RulesSheet({ detail: contest, visible, onClose }: RulesSheetProps<'competition'>) {
  // The prop is renamed to contest because it has a detail of its own, which holds the rules. The
  // engagement holds the title, cost and player limit.
  const { engagement, detail } = contest
  const { market_type: marketType, max_players: playerLimit } = engagement
  // A missing cost counts as 0 and is shown as 'Free'.
  const buyIn = engagement.entry_cost ?? 0
  const guaranteedPot = detail.guaranteed_pot ?? 0
  return (
    <Sheet visible={visible} onClose={onClose} title={`${engagement.title} · rules`}>
      <VStack gap="lg">
        <RulesSection title="Entry">
          <KeyValueRow label="Buy-in" value={buyIn > 0 ? money(buyIn, marketType) : 'Free'} />
          {playerLimit !== undefined && <KeyValueRow label="Player limit" value={playerLimit} />}
          {guaranteedPot > 0 && (
            <RulesFact
              label="Guaranteed pot"
              value={money(guaranteedPot, marketType)}
              hint="The pot will not be smaller than this, whatever the buy-ins add up to."
            />
          )}
        </RulesSection>
        <Divider />
        <PickRules detail={detail} marketType={marketType} />
        <Divider />
        <RulesSection title="Scoring">
          {detail.scoring_mode === 'wins' ? (
            <RulesFact
              label="Ranked on"
              value="Correct picks"
              hint="Your standing is how many picks were right. Stake size does not matter. Who picks nothing comes last, and is not paid."
            />
          ) : (
            <RulesFact
              label="Ranked on"
              value="Net returns"
              hint="Your standing is what your stakes have returned, not how many you got right. Who stakes nothing comes last, behind those who lost, and is not paid."
            />
          )}
        </RulesSection>
        <Divider />
        <PayoutRules detail={detail} marketType={marketType} />
      </VStack>
    </Sheet>
  )
}

type RulesProps = { detail: CompetitionDetail; marketType?: MarketType }

function PickRules({ detail, marketType }: RulesProps) {
  // Read directly and not from pickBounds, which turns a missing minimum into the exact number or
  // 0. A minimum of 3 and a maximum of 5 show '3–5'. With only required_picks at 5, min is
  // undefined and the row is a plain 5.
  const { required_picks_min: min } = detail
  // A maximum of 0 means no limit, and then no row about the number of picks is shown.
  const { max } = pickBounds(detail)
  // The fallback never reaches the screen, because the row is drawn only if isWager holds, and
  // that needs a balance above 0.
  const startingBalance = detail.starting_balance ?? 0
  return (
    <RulesSection title="Picks">
      {min != null && max > 0 && min !== max ? (
        <KeyValueRow label="Picks per entry" value={`${min}–${max}`} />
      ) : (
        max > 0 && <KeyValueRow label="Picks" value={max} />
      )}
      {isWager(detail) && (
        <RulesFact
          label="Starting balance"
          value={money(startingBalance, marketType)}
          hint="What you have to stake across the contest."
        />
      )}
      <RulesNote
        text={
          isWager(detail)
            ? 'Wagers are final — once placed, they cannot be removed or changed.'
            : 'A pick locks when its game starts. Until then you can change or remove it.'
        }
      />
    </RulesSection>
  )
}

function PayoutRules({ detail, marketType }: RulesProps) {
  const { payout_mode = '', payout_rules = [], fee_preview } = detail
  // Sorts a copy, since sort works in place and would reorder the array inside the contest's data.
  // Tiers 3, 1, 2 are listed as 1, 2, 3. A tier without a number sorts as 0, so ahead of the
  // numbered ones, and its badge shows its position in the list instead.
  const tiers = [...payout_rules].sort((one, other) => (one.tier ?? 0) - (other.tier ?? 0))
  return (
    <RulesSection title="Payout">
      {PAYOUT_MODES[payout_mode] && <Text>{PAYOUT_MODES[payout_mode]}</Text>}
      {tiers.map((tier, index) => (
        <HStack key={index} gap="sm" align="flex-start">
          <Badge label={String(tier.tier ?? index + 1)} />
          <Text style={{ flex: 1 }}>{tierSentence(tier)}</Text>
        </HStack>
      ))}
      <PlatformFee preview={fee_preview} marketType={marketType} />
      <RulesNote text="Places are decided when every pick has settled. A tie shares the places it spans." />
      {tiers.length > 1 && (
        <RulesNote text="If nobody reaches a place, its share goes to the others." />
      )}
    </RulesSection>
  )
}

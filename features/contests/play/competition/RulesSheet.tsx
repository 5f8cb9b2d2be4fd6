/*
 * Lays out a contest's rules in four sections: entry, picks, scoring and payout. Everything is
 * computed from the contest passed in, without state or requests. Amounts and limits that are
 * absent or zero mostly make their row disappear, so the sheet lists only what applies to this
 * contest. `Section`, `Fact` and `Note` give the sections a common look.
 */
import type { CompetitionDetail, MarketType } from '@quorvex/api'
import { money } from '@quorvex/exchange/engagements'
import { Badge, Divider, HStack, KeyValueRow, Sheet, Text, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'
import type { RulesSheetProps } from '../kinds'
import { PAYOUT_MODES, pickBounds, tierSentence } from './rules'

/** What entering costs, how picks are made, and how they are scored and paid. */
export function RulesSheet({ detail: contest, visible, onClose }: RulesSheetProps<'competition'>) {
  const { engagement, detail } = contest
  const { market_type: marketType, max_players: playerLimit } = engagement
  // A missing cost counts as 0 and shows as "Free". `Number` also accepts an amount that arrives
  // as text.
  const buyIn = Number(engagement.entry_cost ?? 0)
  // Without a guarantee this is 0, and the row is left out instead of promising a pot of nothing.
  const guaranteedPot = Number(detail.guaranteed_pot ?? 0)
  return (
    <Sheet visible={visible} onClose={onClose} title={`${engagement.title} · rules`}>
      <VStack gap="lg">
        <Section title="Entry">
          <KeyValueRow label="Buy-in" value={buyIn > 0 ? money(buyIn, marketType) : 'Free'} />
          {playerLimit !== undefined && <KeyValueRow label="Player limit" value={playerLimit} />}
          {guaranteedPot > 0 && (
            <Fact
              label="Guaranteed pot"
              value={money(guaranteedPot, marketType)}
              hint="The pot will not be smaller than this, whatever the buy-ins add up to."
            />
          )}
        </Section>
        <Divider />
        <PickRules detail={detail} marketType={marketType} />
        <Divider />
        <Section title="Scoring">
          {detail.scoring_mode === 'wins' ? (
            <Fact
              label="Ranked on"
              value="Correct picks"
              hint="Your standing is how many picks were right. Stake size does not matter."
            />
          ) : (
            <Fact
              label="Ranked on"
              value="Net returns"
              hint="Your standing is what your stakes have returned, not how many you got right."
            />
          )}
        </Section>
        <Divider />
        <PayoutRules detail={detail} marketType={marketType} />
      </VStack>
    </Sheet>
  )
}

/**
 * Shared by the sections that need both the contest's settings and the market type, which `money`
 * takes to format amounts.
 */
type RulesProps = { detail: CompetitionDetail; marketType?: MarketType }

function PickRules({ detail, marketType }: RulesProps) {
  // Bounds of 3 and 10 show as the range "3–10", and 5 and 5 as the single number 5. If `most` is
  // 0, no row is shown, even when `least` is set.
  const { least, most } = pickBounds(detail)
  // Shown only outside 'wins' scoring, where stakes count towards the standing.
  const startingBalance = Number(detail.starting_balance ?? 0)
  return (
    <Section title="Picks">
      {least > 0 && most > 0 && least !== most ? (
        <KeyValueRow label="Picks per entry" value={`${least}–${most}`} />
      ) : (
        most > 0 && <KeyValueRow label="Picks" value={most} />
      )}
      {detail.scoring_mode !== 'wins' && startingBalance > 0 && (
        <Fact
          label="Starting balance"
          value={money(startingBalance, marketType)}
          hint="What you have to stake across the contest."
        />
      )}
      <Note text="A pick locks when its game starts. Until then you can change or remove it." />
    </Section>
  )
}

function PayoutRules({ detail, marketType }: RulesProps) {
  const { payout_mode = '', payout_rules = [], fee_preview } = detail
  // `toSorted` returns a new array, so the contest's own list, which other components may be
  // reading, keeps its order. Rules without a tier number sort as 0.
  const tiers = payout_rules.toSorted((one, other) => (one.tier ?? 0) - (other.tier ?? 0))
  // A missing preview and a fee of 0 are treated alike: no fee row.
  const fee = Number(fee_preview?.fee ?? 0)
  // A payout mode without an entry in `PAYOUT_MODES` adds no sentence, and the tiers still follow.
  // A tier without a number is labelled with its position in the sorted list, counted from 1.
  return (
    <Section title="Payout">
      {PAYOUT_MODES[payout_mode] && <Text>{PAYOUT_MODES[payout_mode]}</Text>}
      {tiers.map((tier, index) => (
        <HStack key={index} gap="sm" align="flex-start">
          <Badge label={String(tier.tier ?? index + 1)} />
          <Text style={{ flex: 1 }}>{tierSentence(tier)}</Text>
        </HStack>
      ))}
      {fee > 0 && (
        <Fact
          label="Platform fee"
          value={money(fee, marketType)}
          hint="Taken off the pot before it is paid out. The prize pool you see is already net of it."
        />
      )}
      <Note text="Places are decided when every pick has settled. A tie shares the places it spans." />
    </Section>
  )
}

function Section({ title, children }: { title: string; children: ReactNode }) {
  // The title is put in capitals here, so callers pass it in normal case.
  return (
    <VStack gap="sm">
      <Text variant="label" color="textTertiary">
        {title.toUpperCase()}
      </Text>
      {children}
    </VStack>
  )
}

/** The hint is a sentence: it needs the whole width. */
function Fact({ label, value, hint }: { label: string; value: string; hint: string }) {
  // Returns a fragment, so the row and its hint become direct children of the section and get the
  // same spacing as its other rows.
  return (
    <>
      <KeyValueRow label={label} value={value} />
      <Note text={hint} />
    </>
  )
}

function Note({ text }: { text: string }) {
  // Used both for hints under a fact and for remarks that stand alone at the end of a section.
  return (
    <Text variant="caption" color="textSecondary">
      {text}
    </Text>
  )
}

/*
 * Turns a contest's settings into the text of its rules sheet. Nothing is fetched or changed here:
 * the wording follows from the contest detail passed in, and some parts are left out or replaced
 * by a general sentence when their setting is absent. Payout shares get an estimated amount while
 * the contest is active and has money to pay out.
 */
import type { SquaresPayoutRule } from '@quorvex/api'
import { money } from '@quorvex/exchange/engagements'
import { Badge, Divider, HStack, Sheet, Text, VStack } from '@quorvex/ui'
import type { RulesSheetProps } from '../playProps'
import { RulesFact, RulesNote, RulesSection } from '../RulesText'
import { isActiveContest, periodLabel, shareOf } from './board'

/** Explains how squares are bought, when the digits are drawn, what pays, and whether squares can be traded. */
export function SquaresRulesSheet({
  detail: contest,
  visible,
  onClose,
}: RulesSheetProps<'squares'>) {
  const { engagement, detail } = contest
  const { market_type: marketType, title } = engagement
  // The defaults steer the text below: a price of 0 hides the minimum bid, and an empty list of
  // rules gives way to one sentence with the number of payouts, 4 if that is missing too.
  const { auction_type, square_price = 0, digits_assigned, payout_rules = [] } = detail
  const { payout, fee_pct = 0 } = detail.fee_preview ?? {}
  // Takes the payout from the fee preview where there is one, else the pot. Because of ??, a
  // payout of 0 is kept rather than replaced by the pot.
  const paidOut = payout ?? detail.pot ?? 0
  // payout_pct is already a percentage, so 25 reads "25% of the pot". The estimate needs an active
  // contest and a positive sum; otherwise the share stands alone and no zero amount is shown.
  const shareText = (rule: SquaresPayoutRule) => {
    const share = `${rule.payout_pct}% of the pot`
    if (!isActiveContest(engagement) || paidOut <= 0) return share
    const afterFee = fee_pct > 0 ? ' after the fee' : ''
    return `${share} · about ${money(shareOf(paidOut, rule), marketType)}${afterFee}`
  }
  // The payout rules are sorted by period on a copy, because sort reorders an array in place and
  // this one belongs to the contest detail passed in. An auction_type other than 'silent' gets the
  // live bidding text.
  return (
    <Sheet visible={visible} onClose={onClose} title={`${title} · rules`}>
      <VStack gap="lg">
        <RulesSection title="Getting a square">
          {auction_type === 'silent' ? (
            <RulesFact
              label="Auction"
              value="Sealed bids"
              hint="Bids are hidden until the auction closes. The highest bid on each square takes it, and losing bids are refunded."
            />
          ) : (
            <RulesFact
              label="Auction"
              value="Live bidding"
              hint="The high bidder holds each square right now. Outbid someone and they are refunded immediately — and the same can happen to you until the auction closes."
            />
          )}
          {square_price > 0 && (
            <RulesFact
              label="Minimum bid"
              value={money(square_price, marketType)}
              hint="The floor, not the price — squares go for whatever they are bid up to."
            />
          )}
          <RulesNote text="No one may hold more than half the board." />
        </RulesSection>
        <Divider />
        <RulesSection title="The numbers">
          <Text>
            {digits_assigned === false
              ? 'The digits are drawn when the auction closes, so every square is worth the same until then.'
              : 'The digits are on the board from the start, so you can see exactly which scores each square is betting on. Choosing between them is the game.'}
          </Text>
        </RulesSection>
        <Divider />
        <RulesSection title="What pays">
          {payout_rules.length === 0 && (
            <Text>{`Pays out ${detail.payout_frequency ?? 4} times, once per period.`}</Text>
          )}
          {[...payout_rules]
            .sort((one, other) => one.period - other.period)
            .map(rule => (
              <HStack key={rule.period} gap="sm">
                <Badge label={periodLabel(rule)} />
                <Text style={{ flex: 1 }}>{shareText(rule)}</Text>
              </HStack>
            ))}
          <RulesNote text="At the end of each period the last digit of each team's score picks the winning square. Nobody holding it means that this part of the pot goes back to the holders at the end, with no fee taken." />
        </RulesSection>
        {detail.secondary_market && (
          <>
            <Divider />
            <RulesSection title="Trading">
              <Text>
                Once the auction closes you can offer a square for sale, or bid on someone else's. A
                square is only worth trading once the digits are known, which is why this opens at
                the close rather than during the auction.
              </Text>
            </RulesSection>
          </>
        )}
      </VStack>
    </Sheet>
  )
}

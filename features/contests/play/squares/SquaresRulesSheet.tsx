import { money } from '@quorvex/exchange/engagements'
import { Badge, Divider, HStack, Sheet, Text, VStack } from '@quorvex/ui'
import type { RulesSheetProps } from '../playProps'
import { PlatformFee, RulesFact, RulesNote, RulesSection } from '../RulesText'
import { periodLabel } from './board'
import { payoutsOf } from './Periods'

/** How a square is taken, when the digits are known, what pays, and whether squares are traded. */
export function SquaresRulesSheet({
  detail: contest,
  visible,
  onClose,
}: RulesSheetProps<'squares'>) {
  const { engagement, detail } = contest
  const { market_type: marketType, title } = engagement
  const { auction_type, square_price = 0, digits_assigned, payout_rules = [] } = detail
  const { fee = 0, payout = detail.pot } = detail.fee_preview ?? {}
  const payouts = payoutsOf(Number(payout ?? 0), payout_rules)
  // Each bid still adds to it.
  const about = detail.auction_open ? 'about ' : ''
  const whole = Number(fee) > 0 ? 'the pot after the fee' : 'the pot'
  const shareOf = (percent: number, amount = 0) =>
    `${percent}% of ${whole}${amount > 0 ? ` · ${about}${money(amount, marketType)}` : ''}`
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
              : 'The digits are on the board, so you can see exactly which scores each square is betting on.'}
          </Text>
        </RulesSection>
        <Divider />
        <RulesSection title="What pays">
          {payout_rules.length === 0 && (
            <Text>{`Pays out ${detail.payout_frequency ?? 4} times, once per period.`}</Text>
          )}
          {payout_rules
            .map((rule, place) => ({ ...rule, amount: payouts[place] }))
            .sort((one, other) => one.period - other.period)
            .map(rule => (
              <HStack key={rule.period} gap="sm">
                <Badge label={periodLabel(rule)} />
                <Text style={{ flex: 1 }}>{shareOf(rule.payout_pct, rule.amount)}</Text>
              </HStack>
            ))}
          <PlatformFee preview={detail.fee_preview} marketType={marketType} />
          <RulesNote text="At the end of each period the last digit of each team's score picks the winning square. Nobody holding it means that period pays nothing out: its share goes back to the squares’ owners after the game." />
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
              <RulesNote text="If the game is called off, what no period has paid goes back to the squares’ owners by what each square cost at the auction, whatever was paid for it since." />
            </RulesSection>
          </>
        )}
      </VStack>
    </Sheet>
  )
}

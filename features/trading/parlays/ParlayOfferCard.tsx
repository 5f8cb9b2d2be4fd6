/*
 * Shows another player's parlay offer from the viewer's side: what they can risk and win, the
 * legs, who offers it, and a button to accept. The card keeps no state and sends nothing; a press
 * hands the whole offer to the parent, which reports back through the pending flag. The viewer's
 * side sets the wording of both odds, while the offer's action sets the button's title.
 */
import type { ParlayOffer } from '@quorvex/api'
import { currencyOf } from '@quorvex/exchange/money'
import { formatAmerican, OddsText } from '@quorvex/exchange/odds'
import {
  Avatar,
  Badge,
  Button,
  Card,
  Divider,
  HStack,
  LabelledValue,
  MoneyText,
  Text,
  VStack,
} from '@quorvex/ui'
import { OfferLegs } from './OfferLegs'
import { parlayTitle } from './offers'

type ParlayOfferCardProps = {
  offer: ParlayOffer
  /** The player's stake on this offer is being sent. */
  pending: boolean
  /**
   * Receives the offer only, without a stake, so choosing the amount is up to the parent.
   */
  onAct: (offer: ParlayOffer) => void
}

export function ParlayOfferCard({ offer, pending, onAct }: ParlayOfferCardProps) {
  // A missing maximum stake counts as 0, which disables the button. The maximum win has no default
  // and goes to the money text as it is.
  const { your_max_stake = 0, your_max_win, maker } = offer
  const currency = currencyOf(offer.market_type)
  // The maker holds the opposite side, so one flag words both lines: for a taker, "you back this"
  // above goes with "They lay it at" below. Any other side gets the reverse pair.
  const isBacking = offer.your_side === 'taker'
  // Offers are made in American odds. The player's own odds format doesn't apply here.
  const theirOdds = formatAmerican(Math.round(offer.their_odds ?? 0))
  // The card grows to fill its row, and that spare height is what the automatic margin further
  // down uses to push the stake and button to the bottom. Without the growth, cards with fewer
  // legs would simply end earlier.
  return (
    <Card gap="md" style={{ flexGrow: 1 }}>
      <HStack align="flex-start">
        <VStack gap="xs" flex={1}>
          <Text variant="h3" numberOfLines={2}>
            {parlayTitle(offer)}
          </Text>
          <HStack gap="sm">
            <Text variant="caption" color="textSecondary">
              {`${offer.leg_count} legs`}
            </Text>
            {offer.market_type === 'FREE' && <Badge size="sm" tone="info" label="Free play" />}
          </HStack>
        </VStack>
        <VStack gap="none" align="flex-end">
          <OddsText variant="numLg" price={offer.your_probability} />
          <Text variant="caption" color="textSecondary">
            {isBacking ? 'you back this' : 'you lay this'}
          </Text>
        </VStack>
      </HStack>
      <Divider />
      <OfferLegs legs={offer.legs} maxLines={2} />
      {/* Aligned to the bottom, so that it is level with neighbouring cards that have more legs. */}
      <VStack style={{ marginTop: 'auto' }}>
        <Divider />
        <HStack gap="lg" align="flex-start">
          <LabelledValue label="Risk up to">
            <MoneyText amount={your_max_stake} currency={currency} />
          </LabelledValue>
          <LabelledValue label="To win">
            <MoneyText amount={your_max_win} currency={currency} tone="positive" />
          </LabelledValue>
          <VStack gap="none" align="flex-end" flex={1}>
            <LabelledValue label="Offered by">
              <HStack gap="xs">
                <Avatar size={20} name={maker?.username} uri={maker?.image} />
                <Text variant="caption" numberOfLines={1} style={{ flexShrink: 1 }}>
                  {maker?.username || 'A player'}
                </Text>
              </HStack>
            </LabelledValue>
          </VStack>
        </HStack>
        <Button
          title={offer.action === 'take' ? 'Take this parlay' : 'House this parlay'}
          variant="money"
          fullWidth
          loading={pending}
          disabled={your_max_stake <= 0}
          onPress={() => onAct(offer)}
        />
        <Text variant="caption" color="textSecondary" align="center">
          {isBacking ? `They lay it at ${theirOdds}` : `They back it at ${theirOdds}`}
        </Text>
      </VStack>
    </Card>
  )
}

import type { ParlayOffer } from '@quorvex/api'
import { MoneyGate, type PaymentApproval } from '@quorvex/exchange/gate'
import { currencyOf } from '@quorvex/exchange/money'
import { OddsText } from '@quorvex/exchange/odds'
import {
  Button,
  Divider,
  Field,
  Fieldset,
  KeyValueRow,
  MoneyText,
  Sheet,
  Text,
  VStack,
} from '@quorvex/ui'
import { useState } from 'react'
import { OfferLegs } from './OfferLegs'
import { maxStakeText, parlayTitle, parseStake } from './offers'

type StakeProps = {
  offer: ParlayOffer
  /** A stake is being sent. Nothing can be changed until the response arrives. */
  pending: boolean
  onCancel: () => void
  onConfirm: (amount: number, approval: PaymentApproval) => void
}

type TakeParlayOverlayProps = StakeProps & {
  visible: boolean
  /** The offer is no longer open: it was taken or withdrawn, or its games are about to start. */
  isGone: boolean
}

/** Asks how much to risk on an offer. */
export function TakeParlayOverlay({ visible, isGone, ...stake }: TakeParlayOverlayProps) {
  const { offer, pending, onCancel } = stake
  return (
    <Sheet
      visible={visible}
      onClose={onCancel}
      locked={pending}
      closedReason={isGone && !pending && 'This parlay isn’t open any more.'}
      title={offer.action === 'take' ? 'Take this parlay' : 'House this parlay'}
      size="compact"
    >
      <StakeForm key={offer.parlay_id} {...stake} />
    </Sheet>
  )
}

function StakeForm({ offer, pending, onCancel, onConfirm }: StakeProps) {
  // Undefined until the player enters an amount. Until then, the field contains the maximum.
  const [input, setInput] = useState<string>()
  const typed = input ?? maxStakeText(offer)
  const { amount, isTooMuch, canRisk, toWin } = parseStake(offer, typed)
  const maxStake = (offer.your_max_stake ?? 0).toFixed(2)
  return (
    <VStack>
      <Text color="textSecondary" numberOfLines={2}>
        {parlayTitle(offer)}
      </Text>
      <Divider />
      {/* The legs are listed because the other player chose the parlay's title freely. With large text, a leg
          can take three lines before its point spread or total is visible. */}
      <OfferLegs legs={offer.legs} maxLines={4} />
      <Divider />
      <KeyValueRow label="Your price" value={<OddsText price={offer.your_probability} />} />
      <Fieldset isSending={pending}>
        <Field
          label={`Risk (max ${maxStake})`}
          variant="number"
          value={typed}
          onChangeText={setInput}
          error={isTooMuch ? `That is more than the ${maxStake} left on this offer.` : undefined}
        />
      </Fieldset>
      <KeyValueRow
        label="To win"
        value={
          <MoneyText amount={toWin} currency={currencyOf(offer.market_type)} tone="positive" />
        }
      />
      <MoneyGate
        amount={amount}
        marketType={offer.market_type ?? 'FOR_MONEY'}
        usesDefaultBalance
        commitLabel={offer.action === 'take' ? 'Take it' : 'House it'}
        variant="money"
        loading={pending}
        disabled={!canRisk}
        onCommit={approval => onConfirm(amount, approval)}
        onClose={onCancel}
      />
      <Button title="Cancel" variant="secondary" fullWidth disabled={pending} onPress={onCancel} />
    </VStack>
  )
}

import type { ParlayOffer } from '@quorvex/api'
import { MoneyGate, type Pass } from '@quorvex/exchange/gate'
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
import { largestStake, parlayTitle, stakeOn } from './offers'

type StakeProps = {
  offer: ParlayOffer
  /** A stake is under way: nothing can be changed until it is answered. */
  pending: boolean
  onCancel: () => void
  onConfirm: (amount: number, pass: Pass) => void
}

type TakeParlayOverlayProps = StakeProps & {
  visible: boolean
  /** Others have taken all of it, its player has taken it back, or its games begin. */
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
      over={isGone && !pending && 'This parlay isn’t open any more.'}
      title={offer.action === 'take' ? 'Take this parlay' : 'House this parlay'}
      size="compact"
    >
      <StakeForm key={offer.parlay_id} {...stake} />
    </Sheet>
  )
}

function StakeForm({ offer, pending, onCancel, onConfirm }: StakeProps) {
  // Until the player names an amount, it is all that is left.
  const [entered, setEntered] = useState<string>()
  const typed = entered ?? largestStake(offer)
  const { amount, isTooMuch, canRisk, toWin } = stakeOn(offer, typed)
  const most = (offer.your_max_stake ?? 0).toFixed(2)
  return (
    <VStack>
      <Text color="textSecondary" numberOfLines={2}>
        {parlayTitle(offer)}
      </Text>
      <Divider />
      {/* Whoever offers it has named it as they liked. With large letters a leg's line stands on its third. */}
      <OfferLegs legs={offer.legs} lines={4} />
      <Divider />
      <KeyValueRow label="Your price" value={<OddsText price={offer.your_probability} />} />
      <Fieldset isSending={pending}>
        <Field
          label={`Risk (max ${most})`}
          variant="number"
          value={typed}
          onChangeText={setEntered}
          error={isTooMuch ? `That is more than the ${most} left on this offer.` : undefined}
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
        isUnnamed
        commitLabel={offer.action === 'take' ? 'Take it' : 'House it'}
        variant="money"
        loading={pending}
        disabled={!canRisk}
        onCommit={pass => onConfirm(amount, pass)}
        onClose={onCancel}
      />
      <Button title="Cancel" variant="secondary" fullWidth disabled={pending} onPress={onCancel} />
    </VStack>
  )
}

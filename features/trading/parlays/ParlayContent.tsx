/*
 * Turns the slip's outcomes into a parlay form with editable leg prices, combined odds, a stake
 * and a button that sends it. The slip store owns the legs and their prices, while only the typed
 * stake is kept here. A changed price therefore goes to the store, comes back through the legs,
 * and reaches both the odds and the validation. Sending needs a signed-in player, a valid
 * combination and a stake above zero; afterwards the legs leave the slip and the portfolio opens.
 */
import { useIsClosed } from '@quorvex/exchange/board'
import { MoneyGate, type PaymentApproval } from '@quorvex/exchange/gate'
import { clampCents, cleanAmountInput, parseAmount, priceInCents } from '@quorvex/exchange/money'
import { combinedDecimal, decimalToAmerican, OddsText } from '@quorvex/exchange/odds'
import {
  type BuilderLeg,
  flattenValidationErrors,
  useBuilderLegs,
  useCreateParlay,
  useParlayValidation,
} from '@quorvex/exchange/orders'
import { useSlip } from '@quorvex/exchange/slip'
import { navigateFromOverlay } from '@quorvex/frame'
import { errorMessage } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { Announced } from '@quorvex/platform/Announced'
import {
  Button,
  Divider,
  Field,
  Fieldset,
  HStack,
  Icon,
  Spinner,
  Text,
  useBreakpoint,
  VStack,
} from '@quorvex/ui'
import { router } from 'expo-router'
import { useState } from 'react'
import { Pressable, ScrollView } from 'react-native'
import { useTicketHeader, useTicketTitle } from '../ticket/header'

/**
 * Combines the outcomes in the slip into a parlay, which another player can then take the other side of. Not
 * reachable for now: the slip holds one outcome at a time, and this needs two.
 */
export function ParlayContent({ onClose }: { onClose: () => void }) {
  const { isDesktopFull } = useBreakpoint()
  const legs = useBuilderLegs()
  const close = useSlip(slip => slip.close)
  // Clear empties the whole slip and serves the header button. After a parlay is created, the legs
  // are removed one by one instead.
  const clear = useSlip(slip => slip.clear)
  const remove = useSlip(slip => slip.remove)
  const validation = useParlayValidation(legs)
  // The text is kept as typed rather than as a number, so that an unfinished entry such as "12."
  // isn't rewritten under the player's fingers.
  const [typed, setTyped] = useState('')
  // Text that gives no number counts as 0, which keeps the button disabled.
  const stake = parseAmount(typed) || 0
  const createParlay = useCreateParlay()
  const { authenticated } = useApi()
  // Runs only when the money gate commits, since the approval it hands over is part of the
  // request.
  const create = (approval: PaymentApproval) =>
    createParlay.mutate(
      { legs, stake, approval },
      {
        // Remove only these legs, because the slip may contain other outcomes by now.
        onSuccessAnywhere: () => legs.forEach(leg => void remove(leg.order_context_hash)),
        // The overlay's close and the route change are handed over together, so that the helper
        // can run them in order: first close, then open the portfolio.
        onSuccess: () => navigateFromOverlay(onClose, () => router.push('/(tabs)/portfolio')),
      },
    )

  useTicketTitle(`Parlay · ${legs.length} legs`)
  useTicketHeader(<Button title="Clear" variant="link" onPress={clear} />)

  // The button to add a leg only closes the slip, which is how the player gets back to the
  // markets; the full desktop layout leaves it out. While validation has no answer, the optional
  // chaining yields undefined and the commit button stays disabled, just as for a refused
  // combination.
  return (
    <VStack padding="lg">
      {!isDesktopFull && (
        <Button
          title="+ Add another leg"
          variant="link"
          onPress={close}
          style={{ alignSelf: 'flex-start' }}
        />
      )}
      <Fieldset isSending={createParlay.isPending}>
        <ScrollView style={{ maxHeight: 300, flexGrow: 0 }} keyboardShouldPersistTaps="handled">
          <VStack gap="sm">
            {legs.map(leg => (
              <Leg key={leg.order_context_hash} leg={leg} />
            ))}
          </VStack>
        </ScrollView>
        <Divider />
        <HStack justify="space-between">
          <Text variant="label" color="textSecondary">
            COMBINED ODDS
          </Text>
          <OddsText american={decimalToAmerican(combinedDecimal(legs.map(({ price }) => price)))} />
        </HStack>
        <Announced>
          <ValidationStatus validation={validation} />
        </Announced>
        <Field
          label="YOUR STAKE"
          variant="number"
          placeholder="0"
          prefix={<Text color="textSecondary">$</Text>}
          value={typed}
          onChangeText={text => setTyped(cleanAmountInput(text))}
          error={
            createParlay.error
              ? errorMessage(createParlay.error, 'Unable to create parlay')
              : undefined
          }
        />
      </Fieldset>
      {authenticated ? (
        <MoneyGate
          amount={stake}
          marketType="FOR_MONEY"
          usesDefaultBalance
          commitLabel={createParlay.isPending ? 'Creating…' : 'Create parlay'}
          variant="primary"
          loading={createParlay.isPending}
          disabled={!validation.data?.valid || stake <= 0}
          onCommit={create}
          onClose={onClose}
        />
      ) : (
        <Button title="Create parlay" size="lg" fullWidth disabled />
      )}
    </VStack>
  )
}

function Leg({ leg: { order_context_hash, title, price } }: { leg: BuilderLeg }) {
  const remove = useSlip(slip => slip.remove)
  const setLegPrice = useSlip(slip => slip.setLegPrice)
  // A closed market only adds a caption. The leg stays in the parlay and its price stays editable.
  const isClosed = useIsClosed(order_context_hash)
  const changePrice = (text: string) => {
    // Prices are whole cents, so everything but digits is dropped: "5a0" becomes 50 and is stored
    // as 0.5.
    const digits = text.replace(/\D/g, '')
    // Without this, the empty text would become Number('') = 0 and be clamped to the lowest price.
    // Instead the stored price stays as it was.
    if (digits === '') return
    // The clamp works in cents and the slip stores a fraction of a dollar, so 150 is cut to 99 and
    // stored as 0.99.
    setLegPrice(order_context_hash, clampCents(Number(digits)) / 100)
  }
  return (
    <HStack gap="sm">
      <Icon.Button
        icon="x"
        size={18}
        color="textTertiary"
        label={`Remove ${title}`}
        reach={8}
        onPress={() => remove(order_context_hash)}
      />
      <VStack gap="none" flex={1}>
        <Text numberOfLines={1}>{title}</Text>
        {isClosed && (
          <Text variant="caption" color="warning">
            Market closed
          </Text>
        )}
      </VStack>
      <Field
        variant="number"
        inputMode="numeric"
        aria-label={`Price of ${title}`}
        value={String(priceInCents(price))}
        onChangeText={changePrice}
        trailing={<Text color="textSecondary">¢</Text>}
        style={{ width: 78 }}
      />
    </HStack>
  )
}

/** Shows whether the service accepts this combination of legs. */
function ValidationStatus({ validation }: { validation: ReturnType<typeof useParlayValidation> }) {
  // The checks go from the most current state to the oldest. Fetching comes first, so an earlier
  // verdict isn't shown while changed legs are being checked.
  const { data, isFetching, isError, refetch } = validation
  if (isFetching) {
    return (
      <HStack gap="sm">
        <Spinner size="small" />
        <Text variant="caption" color="textSecondary">
          Checking parlay…
        </Text>
      </HStack>
    )
  }
  // Here the check itself failed, which says nothing about the legs, so the player can tap to
  // repeat it.
  if (isError) {
    return (
      <Pressable role="button" onPress={() => void refetch()}>
        <Text variant="caption" color="negative">
          Couldn’t validate — try again.
        </Text>
      </Pressable>
    )
  }
  if (data?.valid) {
    return (
      <HStack gap="sm">
        <Icon name="circle-check" size={16} color="positive" />
        <Text variant="caption" color="positive">
          Valid parlay
        </Text>
      </HStack>
    )
  }
  // At most four lines: the heading and the first three reasons. Each line serves as its own key,
  // so the reasons have to be distinct.
  return (
    <VStack gap="xs">
      {['This parlay isn’t valid.', ...flattenValidationErrors(data?.errors).slice(0, 3)].map(
        line => (
          <Text key={line} variant="caption" color="negative">
            {line}
          </Text>
        ),
      )}
    </VStack>
  )
}

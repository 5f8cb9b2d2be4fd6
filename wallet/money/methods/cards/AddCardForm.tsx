/*
 * Collects a card number, expiry date and security code, and turns them into the two records that
 * `onSubmit` takes. Each change is cleaned by a `cardEntry` function before it reaches the state,
 * and the problems and the brand are worked out again from that state on every render. Errors
 * appear only for fields the player has left, while the button depends on all problems, shown or
 * not. The name on the card comes from the player's profile, not from a field.
 */
import type { CardDetail, PaymentAccount, PlayerAddress } from '@quorvex/api'
import { useMe } from '@quorvex/frame/player'
import { Button, Card, Field, HStack, Icon, Text, VStack } from '@quorvex/ui'
import type { CardBrand } from '@quorvex/wallet/core'
import { useState } from 'react'
import { SubmitForm } from '../../SubmitForm'
import { ViewHeading } from '../../ViewHeading'
import { formatAddress } from '../addresses/formatAddress'
import {
  brandOf,
  type CardEntry,
  type CardField,
  cardProblems,
  cleanCodeInput,
  cleanExpiryInput,
  createCardRecords,
  formatExpiry,
  groupCardNumber,
  isReadyToValidate,
  NO_CARD,
} from './cardEntry'

type AddCardFormProps = {
  /** The card's billing address. */
  address: PlayerAddress
  onSubmit: (account: PaymentAccount, card: CardDetail) => void
  /**
   * Without it, the address is shown with no "Change" button.
   */
  onChangeAddress?: () => void
  loading: boolean
  error?: string
}

const ALL_FIELDS: CardField[] = ['number', 'expiry', 'code']

/** Adds a card. Its number and security code are kept only in this component's state, and sent only once. */
export function AddCardForm({
  address,
  onSubmit,
  onChangeAddress,
  loading,
  error,
}: AddCardFormProps) {
  const { data: player } = useMe()
  const [entry, setEntry] = useState(NO_CARD)
  const [touchedFields, setTouchedFields] = useState<CardField[]>([])
  // Merges into the latest state, not the one from the last render, so that autofill can change
  // several fields in a row without one change undoing another.
  const onType = (typed: Partial<CardEntry>) => setEntry(current => ({ ...current, ...typed }))
  // Follows the number as it is typed, and decides the brand name beside it as well as the label
  // and placeholder of the security code.
  const brand = brandOf(entry.number)
  const isAmex = brand === 'AMEX'
  const problems = cardProblems(entry)
  // The card is made out in the player's name, so the form stays incomplete until the player is
  // loaded and has both names.
  const isComplete =
    Object.keys(problems).length === 0 && Boolean(player?.first_name && player.last_name)

  // An error needs a field that was left and has enough content. Leaving the expiry date at "12"
  // shows nothing yet. Once it has four digits, an invalid date is reported, and the error goes
  // away as soon as the date is corrected.
  const validationProps = (field: CardField) => ({
    // The set keeps a field from being listed again each time it loses focus.
    onBlur: () => setTouchedFields(current => [...new Set([...current, field])]),
    error:
      touchedFields.includes(field) && isReadyToValidate(entry, field)
        ? problems[field]
        : undefined,
  })
  const submit = () => {
    // The keyboard can submit from the security code field even while the button is disabled.
    // Nothing is sent then, but every field counts as touched, so the errors of filled fields
    // appear.
    if (!player || !isComplete) return setTouchedFields(ALL_FIELDS)
    onSubmit(...createCardRecords(entry, player, address))
  }

  return (
    <SubmitForm
      error={error}
      action="Add card"
      variant="save"
      loading={loading}
      disabled={!isComplete}
      onSubmit={submit}
      footnote={`Billed as ${player?.first_name ?? ''} ${player?.last_name ?? ''}`.trim()}
    >
      <VStack gap="sm">
        <ViewHeading title="Add a card" />
        <Text color="textSecondary">
          Tap the card field to scan it with your camera instead of typing.
        </Text>
      </VStack>
      <Card gap="md">
        <Field
          {...validationProps('number')}
          label="Card number"
          placeholder="1234 5678 9012 3456"
          keyboardType="number-pad"
          autoComplete="cc-number"
          textContentType="creditCardNumber"
          value={entry.number}
          onChangeText={(...typed) => onType({ number: groupCardNumber(...typed) })}
          trailing={BRAND_NAMES[brand] && <Text variant="caption">{BRAND_NAMES[brand]}</Text>}
        />
        <HStack align="flex-start">
          <Field
            {...validationProps('expiry')}
            label="Expires"
            placeholder="MM/YY"
            keyboardType="number-pad"
            autoComplete="cc-exp"
            textContentType="creditCardExpiration"
            value={formatExpiry(entry.expiry)}
            onChangeText={(...typed) => onType({ expiry: cleanExpiryInput(...typed) })}
            style={{ flex: 1 }}
          />
          <Field
            {...validationProps('code')}
            label={isAmex ? 'CID' : 'CVC'}
            placeholder={isAmex ? '1234' : '123'}
            keyboardType="number-pad"
            autoComplete="cc-csc"
            textContentType="creditCardSecurityCode"
            secureTextEntry
            value={entry.code}
            onChangeText={(text, caret) =>
              onType({ code: cleanCodeInput(text, entry.number, caret) })
            }
            onSubmitEditing={submit}
            style={{ flex: 1 }}
          />
        </HStack>
      </Card>
      <Card tone="sunken" padding="md">
        <HStack>
          <Icon name="id-card" color="textSecondary" />
          <VStack gap="xs" flex={1}>
            <Text variant="label" color="textSecondary">
              BILLING ADDRESS
            </Text>
            <Text numberOfLines={2}>
              {formatAddress(address.street, address.city, address.state, address.zip)}
            </Text>
          </VStack>
          {onChangeAddress && (
            <Button title="Change" variant="ghost" size="sm" onPress={onChangeAddress} />
          )}
        </HStack>
      </Card>
    </SubmitForm>
  )
}

/**
 * A brand that isn't listed here, such as 'UNKNOWN', shows no name beside the number.
 */
const BRAND_NAMES: Partial<Record<CardBrand, string>> = {
  VISA: 'Visa',
  MASTERCARD: 'Mastercard',
  AMEX: 'Amex',
  DISCOVER: 'Discover',
}

/*
 * Edits an address as plain text and hands a finished record to the parent. The typed texts are
 * the only source: the problems are derived from them on each render, and the button stays
 * disabled while there are any. A message is shown later than that, once a field is left or a save
 * is tried, and it takes precedence over the parent's error. Fields get their value and handlers
 * from one helper and their keyboard behavior from another.
 */
import type { PlayerAddress } from '@quorvex/api'
import { Announced } from '@quorvex/platform/Announced'
import { Button, Field, Fieldset, HStack, Text, VStack } from '@quorvex/ui'
import { addressProblems, cleanStateInput } from '@quorvex/wallet/core'
import { useState } from 'react'
import { View } from 'react-native'
import { ADDRESS_AUTOFILL } from '../../identity/address/addressAutofill'
import {
  type AddressText,
  cleanCountryInput,
  cleanZipInput,
  createAddressRecord,
  getFilledFields,
} from './addressEntry'
import { useFieldOrder } from './useFieldOrder'

type AddressFormProps = {
  /** The initial values. */
  address?: Partial<PlayerAddress>
  /**
   * Passed on to createAddressRecord. The player can't change it here.
   */
  type?: string
  onSubmit: (address: PlayerAddress) => void
  onCancel?: () => void
  loading: boolean
  error?: string
}

export function AddressForm({
  address,
  type = 'billing',
  onSubmit,
  onCancel,
  loading,
  error,
}: AddressFormProps) {
  // The initial values are read only on mounting, so a later change of the address prop has no
  // effect unless the parent also changes the key. Fields that the address doesn't fill keep their
  // defaults.
  const [typed, setTyped] = useState(() => ({ ...EMPTY_ADDRESS, ...getFilledFields(address) }))
  // Only an address with an id is an edit. One that merely prefills the form, such as a found
  // location, still counts as new.
  const isEdit = Boolean(address?.player_address_id)
  // The order matters, since the first entry is the one reported on saving: name goes before the
  // others. A filled name spreads false, which adds nothing.
  const problems = {
    ...(!typed.name.trim() && { name: 'Name is required' }),
    ...addressProblems(typed),
  }
  // Undefined once every field is acceptable.
  const [missing] = Object.values(problems)
  // The message now on display, kept apart from the problems so that a new form doesn't open with
  // an error.
  const [problem, setProblem] = useState<string>()
  // Builds the props that tie an input to one of the texts. State, ZIP code and country pass a
  // cleaner, and the others store the text as typed.
  const field = (name: keyof AddressText, clean = (text: string) => text) => ({
    value: typed[name],
    onChangeText: (text: string) => {
      setTyped(current => ({ ...current, [name]: clean(text) }))
      // Typing removes the message at once, even one about another field, and leaving a field
      // brings back only its own.
      setProblem(undefined)
    },
    // An empty field shows no error yet: the player may still fill it in.
    onBlur: () => {
      // Spaces alone count as empty. Leaving a valid field sets undefined, which clears the
      // message.
      if (typed[name].trim()) setProblem(problems[name])
    },
  })
  const save = () => {
    // Also clears an old message when nothing is missing.
    setProblem(missing)
    // The check is needed although the button is disabled, because useFieldOrder receives save
    // too. The original address goes along, so the record can be based on it.
    if (!missing) onSubmit(createAddressRecord(typed, type, address))
  }

  // The numbers given to keyboardProps follow the fields on screen, from 0 for the name to 5 for
  // the country, whose extra argument sets it apart as the last. A new field in between means
  // renumbering those after it.
  const keyboardProps = useFieldOrder(save)

  return (
    <VStack gap="md">
      <Text variant="h3" role="heading" aria-level={3}>
        {isEdit ? 'Edit Address' : 'New Address'}
      </Text>
      <Fieldset isSending={loading}>
        <Field
          {...field('name')}
          {...keyboardProps(0)}
          label="Name"
          placeholder="Full name"
          autoComplete="name"
          textContentType="name"
          autoCapitalize="words"
        />
        <Field
          {...field('street')}
          {...keyboardProps(1)}
          label="Street"
          placeholder="123 Main St"
          autoComplete="street-address"
          textContentType="fullStreetAddress"
          autoCapitalize="words"
        />
        <HStack align="flex-start">
          <Field
            {...field('city')}
            {...keyboardProps(2)}
            label="City"
            placeholder="City"
            autoComplete={ADDRESS_AUTOFILL.city}
            textContentType="addressCity"
            autoCapitalize="words"
            style={{ flex: 1 }}
          />
          <Field
            {...field('state', cleanStateInput)}
            {...keyboardProps(3)}
            label="State"
            placeholder="NY"
            autoComplete={ADDRESS_AUTOFILL.state}
            textContentType="addressState"
            autoCapitalize="characters"
            autoCorrect={false}
            style={{ width: 100 }}
          />
        </HStack>
        <HStack align="flex-start">
          <Field
            {...field('zip', cleanZipInput)}
            {...keyboardProps(4)}
            label="ZIP Code"
            placeholder="10001"
            autoComplete="postal-code"
            textContentType="postalCode"
            keyboardType="number-pad"
            style={{ flex: 1 }}
          />
          <Field
            {...field('country', cleanCountryInput)}
            {...keyboardProps(5, true)}
            label="Country"
            placeholder="US"
            autoComplete="country"
            textContentType="countryName"
            autoCapitalize="characters"
            autoCorrect={false}
            style={{ width: 100 }}
          />
        </HStack>
      </Fieldset>
      {/* Reserves space for the error. It can appear just as the player presses a button below, which must not
          move then. */}
      <View style={{ minHeight: 24 }}>
        {(problem || error) && (
          <Announced urgent>
            <Text color="negative">{problem || error}</Text>
          </Announced>
        )}
      </View>
      <HStack gap="sm">
        {onCancel && (
          <Button
            title="Cancel"
            variant="outline"
            disabled={loading}
            onPress={onCancel}
            style={{ flex: 1 }}
          />
        )}
        <Button
          title={loading ? 'Saving...' : isEdit ? 'Update Address' : 'Save Address'}
          disabled={loading || missing !== undefined}
          onPress={save}
          style={{ flex: 1 }}
        />
      </HStack>
    </VStack>
  )
}

/**
 * The country starts as "US", so a player there can leave that field alone. All the others start
 * empty.
 */
const EMPTY_ADDRESS: AddressText = {
  name: '',
  street: '',
  city: '',
  state: '',
  zip: '',
  country: 'US',
}

/*
 * Shows a form for the player's street, city, state and ZIP and saves the result. The text lives
 * in `typed` and the messages in `problems`, both keyed by field name, and the inputs read and
 * write them through `field`. Text can also come from a location lookup, which merges into what is
 * already typed. Submitting checks a trimmed copy, and only a copy without problems goes to the
 * mutation, whose answer reaches the parent through `onSaved`. A verified player sees it as a
 * billing form, others as an identity check with their name and birthday.
 */
import type { CurrentPlayer, PlayerAddress } from '@quorvex/api'
import { Card, Divider, Field, HStack, Icon, KeyValueRow, Text, VStack } from '@quorvex/ui'
import { cleanStateInput, useWallet } from '@quorvex/wallet/core'
import { useRef, useState } from 'react'
import type { TextInput } from 'react-native'
import { StepHeading } from '../../StepHeading'
import { SubmitForm } from '../../SubmitForm'
import { ViewPage } from '../../ViewPage'
import { ADDRESS_AUTOFILL } from './addressAutofill'
import { useSaveAddress } from './addresses'
import { LocationFillFailure, UseMyLocation } from './UseMyLocation'
import { type FoundAddress, useAddressFromLocation } from './useAddressFromLocation'

type AddressStepProps = {
  /**
   * Called only after a successful save. The address is undefined if the answer doesn't contain
   * one, so the parent has to handle that case.
   */
  onSaved: (address: PlayerAddress | undefined) => void
  /**
   * Without it, the form gets no "Back" action.
   */
  onBack?: () => void
}

const EMPTY_ADDRESS: FoundAddress = { street: '', city: '', state: '', zip: '' }

export function AddressStep({ onSaved, onBack }: AddressStepProps) {
  const { player } = useWallet()
  const saveAddress = useSaveAddress()
  const location = useAddressFromLocation()
  // Only the ZIP code starts with a value from the player's profile. `String` is needed because
  // the fields hold text, and a missing ZIP becomes '' rather than "undefined".
  const [typed, setTyped] = useState({ ...EMPTY_ADDRESS, zip: String(player.zip ?? '') })
  const [problems, setProblems] = useState<Partial<FoundAddress>>({})
  const city = useRef<TextInput>(null)
  const state = useRef<TextInput>(null)
  const zip = useRef<TextInput>(null)
  const isVerified = player.vouched_status === 'verified'

  // Replaces the old messages with those of this attempt and stops if there are any. Both the
  // form's button and the "done" key of the ZIP field end up here.
  const save = () => {
    const address = trimmed(typed)
    const found = problemsOf(address)
    setProblems(found)
    if (Object.keys(found).length > 0) return
    // Comes after the check, so a rejected submit leaves a running lookup alone and it can still
    // fill in the missing fields.
    location.reset()
    saveAddress.mutate(
      { name: fullName(player), ...address },
      { onSuccess: answer => onSaved(answer?.player_address) },
    )
  }
  // A lookup that failed or was cancelled returns undefined and leaves the form as it is; the
  // message for a failure comes from `location.status`.
  const fill = async () => {
    const found = await location.fetchAddress()
    if (!found) return
    // Drops the parts that the lookup couldn't find, so they don't erase typed text. With a typed
    // ZIP of "12207" and a found address of { city: 'Albany', zip: '' }, the city is replaced and
    // "12207" stays.
    const known = Object.entries(found).filter(([, text]) => text)
    setTyped(current => ({ ...current, ...Object.fromEntries(known) }))
    setProblems({})
  }
  // Returns the props that bind an input to its entry in `typed` and `problems`. Typing clears the
  // message of that field only; the next submit checks it again.
  const field = (name: keyof FoundAddress) => ({
    value: typed[name],
    error: problems[name],
    onChangeText: (text: string) => {
      // Updates from the current state, not from the rendered one, so that a lookup finishing
      // between two renders isn't overwritten. Only the state goes through `cleanStateInput`.
      setTyped(current => ({ ...current, [name]: name === 'state' ? cleanStateInput(text) : text }))
      setProblems(current => ({ ...current, [name]: undefined }))
    },
  })
  // Makes the return key move to the next field. 'submit' keeps the current input from blurring
  // first, so the keyboard doesn't close in between.
  const focusingNext = (next: typeof city) =>
    ({
      returnKeyType: 'next',
      submitBehavior: 'submit',
      // Reads the ref when the key is pressed, because it is still null during the first render.
      onSubmitEditing: () => next.current?.focus(),
    }) as const

  return (
    <ViewPage>
      <SubmitForm
        action={isVerified ? 'Save address' : 'Save and continue'}
        loading={saveAddress.isPending}
        onSubmit={save}
        secondaryAction={onBack && { label: 'Back', onPress: onBack }}
        footnote="We only use this to verify your account."
      >
        <StepHeading {...(isVerified ? BILLING : IDENTITY)} />
        {!isVerified && <OnYourAccount player={player} />}
        <VStack>
          <HStack justify="space-between">
            <Text variant="label" color="textSecondary">
              Your address
            </Text>
            <UseMyLocation status={location.status} onPress={() => void fill()} />
          </HStack>
          <LocationFillFailure status={location.status} />
          <Field
            {...field('street')}
            {...focusingNext(city)}
            label="Street address"
            autoComplete="street-address"
            textContentType="fullStreetAddress"
            autoCapitalize="words"
          />
          <Field
            {...field('city')}
            {...focusingNext(state)}
            ref={city}
            label="City"
            autoComplete={ADDRESS_AUTOFILL.city}
            textContentType="addressCity"
            autoCapitalize="words"
          />
          <Field
            {...field('state')}
            {...focusingNext(zip)}
            ref={state}
            label="State"
            hint="e.g. CA"
            autoComplete={ADDRESS_AUTOFILL.state}
            textContentType="addressState"
            autoCapitalize="characters"
            autoCorrect={false}
          />
          <Field
            {...field('zip')}
            ref={zip}
            label="ZIP code"
            autoComplete="postal-code"
            textContentType="postalCode"
            keyboardType="number-pad"
            maxLength={10}
            returnKeyType="done"
            onSubmitEditing={save}
          />
        </VStack>
      </SubmitForm>
    </ViewPage>
  )
}

const BILLING = {
  title: 'Billing address',
  text: 'The address your card or bank is registered to.',
}
const IDENTITY = {
  title: 'Confirm your details',
  text: 'We need a few details to verify your account before you can move real money.',
}

function OnYourAccount({ player }: { player: CurrentPlayer }) {
  return (
    <Card tone="sunken" gap="sm">
      <Text variant="label" color="textSecondary">
        On your account
      </Text>
      <KeyValueRow label="Name" value={fullName(player) || '—'} />
      <Divider />
      <KeyValueRow label="Date of birth" value={formatBirthday(player)} />
      <HStack align="flex-start" gap="sm">
        <Icon name="info" size={16} color="textSecondary" />
        <Text variant="caption" color="textSecondary" style={{ flex: 1 }}>
          Your name should match the name on your bank account. Update it in your profile first if
          it does not.
        </Text>
      </HStack>
    </Card>
  )
}

/**
 * Skips a missing part, so that a single name has no stray space. Returns '' if both are missing,
 * which the card shows as a dash.
 */
function fullName({ first_name, last_name }: CurrentPlayer): string {
  return [first_name, last_name].filter(Boolean).join(' ')
}

/** Formats the date of birth. A date without a time is parsed as UTC: in America, that is the day before. */
function formatBirthday({ dob = '' }: CurrentPlayer): string {
  // Without an offset, this is parsed as local time, so "1990-03-05" stays March 5 in the player's
  // time zone. An empty date gives "T12:00:00", which is invalid and ends up as a dash.
  const noon = new Date(`${dob.slice(0, 10)}T12:00:00`)
  if (Number.isNaN(noon.getTime())) return '—'
  return noon.toLocaleDateString(undefined, { dateStyle: 'medium' })
}

/**
 * Runs before the check, so a field with nothing but spaces counts as missing.
 */
function trimmed({ street, city, state, zip }: FoundAddress): FoundAddress {
  return { street: street.trim(), city: city.trim(), state: state.trim(), zip: zip.trim() }
}

/**
 * An empty result means that the address can be saved. The messages for missing fields are spread
 * last and win: the state "Cal" gets 'Use the 2-letter code.', but '' gets 'Enter your state.'
 * although its length is wrong too.
 */
function problemsOf(address: FoundAddress): Partial<FoundAddress> {
  const fields = Object.keys(REQUIRED_MESSAGES) as (keyof FoundAddress)[]
  const missing = fields.filter(line => !address[line]).map(line => [line, REQUIRED_MESSAGES[line]])
  return {
    ...(address.state.length !== 2 && { state: 'Use the 2-letter code.' }),
    ...Object.fromEntries(missing),
  }
}

/**
 * The keys decide which fields `problemsOf` requires, so this is more than a list of texts.
 */
const REQUIRED_MESSAGES: FoundAddress = {
  street: 'Enter your street address.',
  city: 'Enter your city.',
  state: 'Enter your state.',
  zip: 'Enter your ZIP code.',
}

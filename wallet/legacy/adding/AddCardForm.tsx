/*
 * Collects a card's number, expiry date, security code and billing address, and hands finished
 * records to `onSubmit`. The typed text is cleaned on its way into the state, and `cardProblems`
 * judges the whole entry again on each render. The button opens once there are no problems, the
 * player has a full name and an address is chosen. Progress and failure come back from the caller
 * as `loading` and `error`.
 */
import type { CardDetail, PaymentAccount, PlayerAddress } from '@quorvex/api'
import { Announced } from '@quorvex/platform/Announced'
import { limitDigits } from '@quorvex/ui'
import { codeLength, useWallet } from '@quorvex/wallet/core'
import { alert, Button, Text, TextInput, useTheme, View } from '@quorvex/wallet/kit'
import {
  AddressSelector,
  brandOf,
  cardProblems,
  cleanCodeInput,
  createCardRecords,
  groupCardNumber,
} from '@quorvex/wallet/money'
import { useState } from 'react'
import { Pressable } from 'react-native'

type AddCardFormProps = {
  onSubmit: (account: PaymentAccount, card: CardDetail) => void
  loading: boolean
  error?: string
}

/** Adds a card in the player's own name. Its details are only kept in this component's state, and sent once. */
export function AddCardForm({ onSubmit, loading, error }: AddCardFormProps) {
  const { player } = useWallet()
  // Holds the text as `groupCardNumber` returns it, and `brandOf`, `cardProblems` and
  // `cleanCodeInput` get it in that form.
  const [number, setNumber] = useState('')
  const [month, setMonth] = useState('')
  const [year, setYear] = useState('')
  const [code, setCode] = useState('')
  // Undefined until the player picks one in the `AddressSelector`, which keeps the form from being
  // submitted.
  const [address, setAddress] = useState<PlayerAddress>()
  // Worked out from the number on each render instead of being stored, so the helper text and the
  // code's length can't lag behind the number.
  const brand = brandOf(number)
  // A count of 4 gives the label "CVV (4 digits)" and the placeholder "0000".
  const codeDigitCount = codeLength(brand)
  // The same object is checked by `cardProblems` and passed to `createCardRecords`, so what was
  // checked is what is submitted.
  const entry = { number, expiry: expiryOf(month, year), code }
  // A name of spaces counts as missing, because `trim` leaves an empty string. There is no input
  // for the name here, so a player without both parts can't add a card.
  const hasName = Boolean(player.first_name?.trim() && player.last_name?.trim())
  const canAdd = Object.keys(cardProblems(entry)).length === 0 && hasName && address !== undefined

  const add = () => {
    // Repeats the button's conditions, so that the rule holds however `add` is called.
    if (address && canAdd && !loading) onSubmit(...createCardRecords(entry, player, address))
  }
  return (
    <View gap="md">
      <Text variant="h3" role="heading" aria-level={2}>
        Add Card
      </Text>
      <TextInput
        label="Card Number"
        placeholder="0000 0000 0000 0000"
        keyboardType="number-pad"
        autoComplete="cc-number"
        textContentType="creditCardNumber"
        value={number}
        onChangeText={(...typed) => setNumber(groupCardNumber(...typed))}
        helperText={brand === 'UNKNOWN' ? undefined : brand}
        fullWidth
      />
      <Cardholder name={`${player.first_name ?? ''} ${player.last_name ?? ''}`} />
      <View gap="sm" style={{ flexDirection: 'row' }}>
        <View style={{ flex: 1 }}>
          <TextInput
            label="Expiry (MM)"
            placeholder="MM"
            keyboardType="number-pad"
            autoComplete="cc-exp-month"
            value={month}
            onChangeText={(text, caret) => setMonth(limitDigits(text, 2, caret))}
            fullWidth
          />
        </View>
        <View style={{ flex: 1 }}>
          <TextInput
            label="Expiry (YYYY)"
            placeholder="YYYY"
            keyboardType="number-pad"
            autoComplete="cc-exp-year"
            value={year}
            onChangeText={(text, caret) => setYear(limitDigits(text, 4, caret))}
            fullWidth
          />
        </View>
      </View>
      <TextInput
        label={`CVV (${codeDigitCount} digits)`}
        placeholder={'0'.repeat(codeDigitCount)}
        keyboardType="number-pad"
        autoComplete="cc-csc"
        textContentType="creditCardSecurityCode"
        secureTextEntry
        value={code}
        onChangeText={(text, caret) => setCode(cleanCodeInput(text, number, caret))}
        fullWidth
      />
      <AddressSelector selectedAddressId={address?.player_address_id} onSelect={setAddress} />
      {error && (
        <Announced urgent>
          <Text color="error">{error}</Text>
        </Announced>
      )}
      <Button fullWidth disabled={!canAdd || loading} onPress={add}>
        {loading ? 'Adding...' : 'Add Card'}
      </Button>
    </View>
  )
}

/**
 * Shows the name as text, not as an input, because the card must be the player's own. The round
 * button explains this. Its `hitSlop` of 12 on each side widens the press area from 20 to 44.
 */
function Cardholder({ name }: { name: string }) {
  const { theme } = useTheme()
  const explain = () =>
    alert(
      'Cardholder Only',
      'Cards must be in your name. Only the verified account holder can add and use a payment card.',
    )
  return (
    <View gap="xs">
      <View gap="xs" style={{ flexDirection: 'row', alignItems: 'center' }}>
        <Text variant="label" color="secondary">
          Cardholder
        </Text>
        <Pressable
          role="button"
          aria-label="Whose card it may be"
          hitSlop={12}
          onPress={explain}
          style={{
            width: 20,
            height: 20,
            alignItems: 'center',
            justifyContent: 'center',
            borderRadius: 10,
            backgroundColor: theme.colors.status.warning,
          }}
        >
          <Text variant="caption" bold style={{ color: theme.palette.neutral.black }}>
            !
          </Text>
        </Pressable>
      </View>
      <Text>{name}</Text>
    </View>
  )
}

/** Returns the expiry date in the format of `cardProblems`, such as "0429". Empty until the year is complete. */
function expiryOf(month: string, year: string): string {
  // "7" and "2031" give "07" + "31" = "0731". The pattern admits the years 2000 to 2099, so
  // dropping the century loses nothing. The month's range isn't checked here.
  return month && /^20\d\d$/.test(year) ? month.padStart(2, '0') + year.slice(2) : ''
}

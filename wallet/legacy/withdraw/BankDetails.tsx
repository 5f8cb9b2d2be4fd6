/*
 * Collects a routing and an account number, sends them to the service and hands the completed
 * account back to the parent. The inputs keep digits only, and both validators run on each render
 * to drive the messages and the save button. After a successful save the accounts are refreshed,
 * and onSaved receives a merged copy of the account, so the parent can go on with it directly.
 */
import { type PaymentAccount, WalletApi } from '@quorvex/api'
import { errorMessage } from '@quorvex/frame/queries'
import { useWrite } from '@quorvex/frame/writes'
import { Announced } from '@quorvex/platform/Announced'
import { limitDigits } from '@quorvex/ui'
import { useWallet, validateAccountNumber, validateRoutingNumber } from '@quorvex/wallet/core'
import { Button, Text, TextInput, toast, View } from '@quorvex/wallet/kit'
import { useState } from 'react'

type BankDetailsProps = {
  account: PaymentAccount
  onCancel: () => void
  /**
   * Receives a copy of the account with the saved details merged in, not the object that was
   * passed as a prop.
   */
  onSaved: (account: PaymentAccount) => void
}

/** Asks for the numbers of a linked bank account if the service doesn't know them completely. */
export function BankDetails({ account, onCancel, onSaved }: BankDetailsProps) {
  const { refreshAccounts } = useWallet()
  const [routing, setRouting] = useState('')
  const [number, setNumber] = useState('')
  const saving = useWrite({
    // Reads both numbers from state, which is why save passes undefined as the variable of the
    // mutation.
    mutationFn: () => WalletApi.addACHDetails(account.account_id, routing, number),
    onSuccess: async () => {
      await refreshAccounts()
      toast.success('Bank details saved')
    },
    meta: { silent: 'here' },
  })
  const isSaving = saving.isPending
  // The order matters: the messages below read the routing check at index 0 and the account number
  // check at index 1.
  const checks = [validateRoutingNumber(routing), validateAccountNumber(number)]

  const save = () =>
    saving.mutate(undefined, {
      onSuccess: ({ ach_details }) => {
        // The account prop still holds the details from before the save. The saved fields are
        // spread last, so they replace old ones of the same name while the rest is kept. An
        // account without ach_detail stays without it.
        const { ach_detail } = account
        onSaved({ ...account, ach_detail: ach_detail && { ...ach_detail, ...ach_details } })
      },
    })
  // An untouched field shows no message, although its check still counts for the save button. A
  // failed save adds its own message, and the typed numbers stay in state for another try.
  const problems = [
    routing !== '' && checks[0]?.error,
    number !== '' && checks[1]?.error,
    saving.error && errorMessage(saving.error, 'Unable to save bank details. Please try again.'),
  ].filter(Boolean)
  return (
    <View gap="md">
      <Text variant="h3" role="heading" aria-level={2}>
        Confirm Your Account
      </Text>
      <Text color="secondary">
        For your security, we need to verify your bank details to make sure your funds go to the
        right place. Please enter your routing and account numbers below.
      </Text>
      <View variant="card" padding="md" gap="md" bordered>
        <TextInput
          label="Routing Number"
          fullWidth
          value={routing}
          onChangeText={(text, caret) => setRouting(limitDigits(text, 9, caret))}
          placeholder="9 digits"
          keyboardType="number-pad"
          inputMode="numeric"
          autoComplete="off"
        />
        <TextInput
          label="Account Number"
          fullWidth
          value={number}
          onChangeText={(text, caret) => setNumber(limitDigits(text, 17, caret))}
          placeholder="Account number"
          keyboardType="number-pad"
          inputMode="numeric"
          autoComplete="off"
        />
      </View>
      {problems.map((problem, index) => (
        <Announced key={index} urgent>
          <Text color="error">{problem}</Text>
        </Announced>
      ))}
      <View gap="sm" style={{ flexDirection: 'row' }}>
        <Button variant="outline" disabled={isSaving} onPress={onCancel} style={{ flex: 1 }}>
          Cancel
        </Button>
        <Button
          disabled={isSaving || checks.some(({ valid }) => !valid)}
          onPress={save}
          style={{ flex: 3 }}
        >
          {isSaving ? 'Saving...' : 'Save & Continue'}
        </Button>
      </View>
    </View>
  )
}

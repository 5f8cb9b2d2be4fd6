/*
 * Asks for a bank account's routing and account number, and saves them with one request. The
 * inputs keep only digits, the validators decide whether the form can be sent, and useSubmit runs
 * the request and supplies its loading and error state.
 */
import { type PaymentAccount, WalletApi } from '@quorvex/api'
import { Button, Field, Text, VStack } from '@quorvex/ui'
import { useAccounts, validateAccountNumber, validateRoutingNumber } from '@quorvex/wallet/core'
import { useState } from 'react'
import { useSubmit } from '../methods/useSubmit'
import { lacksNumber } from './withdrawRules'

type BankNumbersProps = { account: PaymentAccount; onDone: () => void }

/** Asks for the numbers of a linked bank. They live here only, and in the one request. */
export function BankNumbers({ account, onDone }: BankNumbersProps) {
  const { refreshAccounts, findAccount } = useAccounts()
  const { loading, error, submit } = useSubmit()
  // Both numbers are kept as text, because a number would lose its leading zeros.
  const [routing, setRouting] = useState('')
  const [number, setNumber] = useState('')
  // The fields below read their errors by position: routing first, account second.
  const checks = [validateRoutingNumber(routing), validateAccountNumber(number)]
  const isComplete = checks.every(({ valid }) => valid)

  const save = () => {
    // The keyboard's done key also calls save, and the disabled button doesn't prevent that.
    if (!isComplete) return
    const { account_id } = account
    submit<unknown>({
      write: async () => {
        await WalletApi.addACHDetails(account_id, routing, number)
        // The write counts as finished only after the accounts are refreshed, so a failed refresh
        // makes it fail too.
        await refreshAccounts()
      },
      // The account existed before, so finding it proves nothing. Only when it no longer lacks its
      // number has the save arrived.
      lookUp: () => findAccount(other => other.account_id === account_id && !lacksNumber(other)),
      success: 'Bank details saved',
      fallback: 'Unable to save bank details. Please try again.',
      onDone,
    })
  }
  // Pasted separators are removed before the length is cut, so "12-34" becomes "1234". An empty
  // field shows no error.
  return (
    <VStack gap="lg">
      <Text color="textSecondary">
        {`We need the numbers of ${account.account_label || 'your bank'} to make sure your money goes to the right place.`}
      </Text>
      <Field
        label="Routing Number"
        placeholder="9 digits"
        keyboardType="number-pad"
        autoComplete="off"
        value={routing}
        onChangeText={text => setRouting(text.replace(/\D/g, '').slice(0, 9))}
        error={routing ? checks[0]?.error : undefined}
      />
      <Field
        label="Account Number"
        placeholder="Account number"
        keyboardType="number-pad"
        autoComplete="off"
        value={number}
        onChangeText={text => setNumber(text.replace(/\D/g, '').slice(0, 17))}
        error={number ? checks[1]?.error : undefined}
        returnKeyType="done"
        onSubmitEditing={save}
      />
      {error && (
        <Text color="negative" role="alert">
          {error}
        </Text>
      )}
      <Button
        title="Save and continue"
        fullWidth
        disabled={!isComplete}
        loading={loading}
        onPress={save}
      />
    </VStack>
  )
}

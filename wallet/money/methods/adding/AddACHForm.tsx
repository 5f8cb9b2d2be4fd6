/*
 * Collects what is needed to add a bank account and hands it to the parent as two records. All
 * inputs live in one entry object, which each field updates through the same function. bankProblem
 * judges that entry on every render and keeps the form disabled until nothing is wrong;
 * createBankRecords then turns it into the arguments of onSubmit. Sending, the loading state and
 * the error belong to the parent.
 */
import type { AchDetail, PaymentAccount } from '@quorvex/api'
import { Field, HStack, Icon, limitDigits, SegmentedControl, Text, VStack } from '@quorvex/ui'
import { useWallet, validateAccountNumber, validateRoutingNumber } from '@quorvex/wallet/core'
import { alert } from '@quorvex/wallet/kit'
import { useState } from 'react'
import { CheckRow } from '../../CheckRow'
import { SubmitForm } from '../../SubmitForm'
import { ViewHeading } from '../../ViewHeading'
import { AddressSelector } from '../addresses/AddressSelector'
import { type BankEntry, bankProblem, createBankRecords } from './bankRecords'

type AddACHFormProps = {
  /**
   * Receives the general account record and the bank details separately, in the order in which
   * createBankRecords returns them.
   */
  onSubmit: (account: PaymentAccount, bank: AchDetail) => void
  loading: boolean
  error?: string
}

/**
 * The address is left out and the agreement is off, so a new form can't be submitted until the
 * player has supplied both.
 */
const EMPTY: BankEntry = {
  bankName: '',
  routing: '',
  account: '',
  kind: 'checking',
  hasAgreed: false,
}

/**
 * The const assertion keeps the values as the literals "checking" and "savings", so that a picked
 * value fits the entry's kind.
 */
const KINDS = [
  { value: 'checking', label: 'Checking' },
  { value: 'savings', label: 'Savings' },
] as const

/**
 * This is the label of the checkbox that sets hasAgreed, without which bankProblem refuses the
 * entry.
 */
const DISCLAIMER =
  'I understand that by continuing, 2 small deposits will be sent to this bank account to confirm ownership. Once received, I will enter the amounts to verify.'

/** Adds a bank account by its numbers. They are kept only in this component's state, and sent only once. */
export function AddACHForm({ onSubmit, loading, error }: AddACHFormProps) {
  const { player } = useWallet()
  const [entry, setEntry] = useState(EMPTY)
  // Merges into the current state rather than the rendered one, so two changes before the next
  // render don't undo each other.
  const change = (fields: Partial<BankEntry>) => setEntry(current => ({ ...current, ...fields }))
  // These are the values as entered. The bank name keeps its outer spaces here, and
  // createBankRecords trims it.
  const { bankName, routing, account, kind, address, hasAgreed } = entry
  // The form is disabled without showing bankProblem's message. The two number fields show their
  // own errors instead, and only once they hold something, so an untouched form has no red text.
  // Anything but digits is dropped from the account number while typing: "12-34 5" becomes
  // "12345".
  return (
    <SubmitForm
      error={error}
      action="Add Bank Account"
      busyAction="Adding..."
      loading={loading}
      disabled={bankProblem(entry) !== undefined}
      onSubmit={() => onSubmit(...createBankRecords(entry))}
    >
      <VStack gap="sm">
        <ViewHeading title="Add Bank Account" />
        <Text color="textSecondary">
          Once submitted, we will send 2 small deposits to verify ownership. This can take up to 3
          business days.
        </Text>
      </VStack>
      <VStack gap="xs">
        <HStack gap="sm">
          <Text variant="label" color="textSecondary">
            Name on Account
          </Text>
          <Icon.Button
            icon="circle-alert"
            size={16}
            color="warning"
            label="Whose account it has to be"
            reach={14}
            onPress={() => alert('Account Holder Only', ONLY_THE_HOLDER)}
          />
        </HStack>
        <Text variant="bodyMedium">{`${player.first_name ?? ''} ${player.last_name ?? ''}`}</Text>
      </VStack>
      <Field
        label="Bank Name"
        placeholder="e.g. Chase, Wells Fargo"
        autoCapitalize="words"
        value={bankName}
        onChangeText={text => change({ bankName: text })}
      />
      <Field
        label="Routing Number"
        placeholder="9 digits"
        keyboardType="number-pad"
        autoComplete="off"
        value={routing}
        onChangeText={(text, caret) => change({ routing: limitDigits(text, 9, caret) })}
        error={routing ? validateRoutingNumber(routing).error : undefined}
      />
      <Field
        label="Account Number"
        placeholder="Account number"
        keyboardType="number-pad"
        autoComplete="off"
        secureTextEntry
        value={account}
        onChangeText={text => change({ account: text.replace(/\D/g, '') })}
        error={account ? validateAccountNumber(account).error : undefined}
      />
      <VStack gap="xs">
        <Text variant="label" color="textSecondary">
          Account Type
        </Text>
        <SegmentedControl options={KINDS} value={kind} onChange={next => change({ kind: next })} />
      </VStack>
      <AddressSelector
        selectedAddressId={address?.player_address_id}
        onSelect={picked => change({ address: picked })}
      />
      <CheckRow
        label={DISCLAIMER}
        checked={hasAgreed}
        onChange={checked => change({ hasAgreed: checked })}
      />
    </SubmitForm>
  )
}

/**
 * It can stand below the component because it is read only when the icon is pressed, long after
 * the module has loaded.
 */
const ONLY_THE_HOLDER =
  'Accounts must be in your name. Only the verified account holder can add and use a payment account.'

/*
 * Adds a crypto account for receiving USDC on a network that the player picks. AddCryptoAccount
 * holds the picked network and builds two records from it, and AddCrypto sends them as one tuple
 * and passes onDone as the success callback. No deposit address is entered, as one is generated
 * for the new account.
 */
import { type CryptoDetail, type PaymentAccount, WalletApi } from '@quorvex/api'
import { Card, HStack, Icon, OptionPicker, Text, useTheme, VStack } from '@quorvex/ui'
import { getEmptyCryptoAccount, getEmptyCryptoDetail } from '@quorvex/wallet/core'
import { CryptoIcon } from '@quorvex/wallet/kit'
import { useState } from 'react'
import { SubmitForm } from '../../SubmitForm'
import { ViewHeading } from '../../ViewHeading'
import { ViewPage } from '../../ViewPage'
import type { ViewProps } from '../../views/viewProps'
import { useSubmit } from '../useSubmit'
import { NETWORKS, ONLY_USDC } from './networks'

export function AddCrypto({ onDone }: ViewProps<'add-crypto'>) {
  const { loading, error, submit } = useSubmit({
    // submit passes on a single value, so both records are packed into a tuple and unpacked here.
    write: (crypto: [PaymentAccount, CryptoDetail]) => WalletApi.addCryptoAccount(...crypto),
    changes: 'paymentMethod',
    success: 'Crypto account added',
    fallback: 'Could not add that account',
  })
  return (
    <ViewPage>
      <AddCryptoAccount
        onSubmit={(...crypto) => submit(crypto, { onSuccess: onDone })}
        loading={loading}
        error={error}
      />
    </ViewPage>
  )
}

type AddCryptoAccountProps = {
  /**
   * Takes the records in the order that addCryptoAccount expects, since AddCrypto forwards them by
   * position.
   */
  onSubmit: (account: PaymentAccount, detail: CryptoDetail) => void
  loading: boolean
  error?: string
}

export function AddCryptoAccount({ onSubmit, loading, error }: AddCryptoAccountProps) {
  const { colors } = useTheme().theme
  // A network is selected from the start, so the form never lacks a value and needs no disabled
  // state of its own.
  const [chain, setChain] = useState<CryptoDetail['chain']>('polygon')
  // The chain has to come after the spread, or the chain of the empty detail could replace the
  // player's choice. With "base" picked, the detail is the empty one except that its chain is
  // "base".
  const submit = () => onSubmit(getEmptyCryptoAccount(), { ...getEmptyCryptoDetail(), chain })
  return (
    <SubmitForm
      error={error}
      action="Generate Deposit Address"
      busyAction="Creating..."
      loading={loading}
      onSubmit={submit}
    >
      <VStack gap="sm">
        <HStack gap="sm">
          <CryptoIcon size={28} color={colors.primary} />
          <ViewHeading title="Add Crypto Account" />
        </HStack>
        <Text color="textSecondary">
          Select a network to receive USDC deposits. A unique deposit address will be generated for
          you.
        </Text>
      </VStack>
      <OptionPicker label="Network" options={NETWORKS} value={chain} onChange={setChain} />
      <Card tone="sunken" padding="md">
        <HStack align="flex-start">
          <Icon name="triangle-alert" color="warning" />
          <Text variant="caption" style={{ flex: 1 }}>
            {ONLY_USDC}
          </Text>
        </HStack>
      </Card>
    </SubmitForm>
  )
}

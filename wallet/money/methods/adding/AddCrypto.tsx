import type { CryptoDetail, PaymentAccount } from '@quorvex/api'
import { Button, Card, HStack, Icon, OptionPicker, Text, useTheme, VStack } from '@quorvex/ui'
import { getEmptyCryptoAccount, getEmptyCryptoDetail, useAccounts } from '@quorvex/wallet/core'
import { CryptoIcon } from '@quorvex/wallet/kit'
import { useState } from 'react'
import { ViewPage } from '../../ViewPage'
import type { ViewProps } from '../../views/viewProps'
import { useSubmit } from '../useSubmit'
import { NETWORKS, ONLY_USDC } from './networks'

export function AddCrypto({ goHome }: ViewProps<'add-crypto'>) {
  const { addCrypto } = useAccounts()
  const { loading, error, submit } = useSubmit()
  const add = (account: PaymentAccount, detail: CryptoDetail) =>
    submit<unknown>({
      write: () => addCrypto(account, detail),
      success: 'Crypto account added',
      fallback: 'Could not add that account',
      onDone: goHome,
    })
  return (
    <ViewPage>
      <AddCryptoAccount onSubmit={add} loading={loading} error={error} />
    </ViewPage>
  )
}

type AddCryptoAccountProps = {
  onSubmit: (account: PaymentAccount, detail: CryptoDetail) => void
  loading: boolean
  error?: string
}

export function AddCryptoAccount({ onSubmit, loading, error }: AddCryptoAccountProps) {
  const { colors } = useTheme().theme
  const [chain, setChain] = useState<CryptoDetail['chain']>('polygon')
  const submit = () => onSubmit(getEmptyCryptoAccount(), { ...getEmptyCryptoDetail(), chain })
  return (
    <VStack gap="lg" paddingY="lg">
      <VStack gap="sm">
        <HStack gap="sm">
          <CryptoIcon size={28} color={colors.primary} />
          <Text variant="h2" role="heading" aria-level={2}>
            Add Crypto Account
          </Text>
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
      {error && (
        <Text color="negative" role="alert">
          {error}
        </Text>
      )}
      <Button
        title={loading ? 'Creating...' : 'Generate Deposit Address'}
        fullWidth
        disabled={loading}
        onPress={submit}
      />
    </VStack>
  )
}

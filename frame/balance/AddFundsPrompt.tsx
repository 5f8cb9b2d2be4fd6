/*
 * Shows what the player lacks beside a button whose target depends on the player: the wallet, its
 * deposit view, or a quick deposit for a known shortfall.
 */
import { useMe, useWalletHandoff } from '@quorvex/frame/player'
import { Button, formatMoney, HStack, Text } from '@quorvex/ui'
import { router } from 'expo-router'

type AddFundsPromptProps = {
  /** Dollars that the player lacks. */
  shortfall?: number
  label?: string
}

export function AddFundsPrompt({ shortfall = 0, label }: AddFundsPromptProps) {
  const { data: player } = useMe()
  const setHandoff = useWalletHandoff(handoff => handoff.set)

  const addFunds = () => {
    // Also taken while the player's record is still loading, since its status is then undefined.
    if (player?.vouched_status !== 'verified') return router.push('/wallet')
    if (shortfall <= 0) return router.push('/wallet?view=deposit')
    // Stored before navigating, so the amount is already there when the next page opens.
    setHandoff({ shortfall })
    router.push('/quick-deposit')
  }
  const text =
    shortfall > 0 ? `You're ${formatMoney(shortfall)} short.` : 'Add funds to get started.'
  return (
    <HStack justify="space-between">
      <Text color="textSecondary" style={{ flex: 1 }}>
        {label ?? text}
      </Text>
      <Button title="Add funds" size="sm" testID="add-funds" onPress={addFunds} />
    </HStack>
  )
}

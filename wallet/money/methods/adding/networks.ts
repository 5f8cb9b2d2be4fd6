/*
 * Holds the networks offered for USDC deposits and the warning that goes with them.
 */
import type { CryptoDetail } from '@quorvex/api'
import type { PickerOption } from '@quorvex/ui'

type Chain = CryptoDetail['chain']

/**
 * Chain comes from the API type, so a network unknown to it doesn't compile.
 */
export const NETWORKS: (PickerOption<Chain> & { value: Chain })[] = [
  { value: 'polygon', label: 'Polygon', description: 'Low fees, fast confirmations' },
  { value: 'base', label: 'Base', description: 'Coinbase L2, lowest fees' },
  { value: 'arbitrum', label: 'Arbitrum', description: 'Ethereum L2, fast & secure' },
  { value: 'solana', label: 'Solana', description: 'Near-instant, sub-cent fees' },
]

/**
 * Shown both before an account is created and beside its deposit address.
 */
export const ONLY_USDC =
  'Only send USDC on the selected network. Sending other tokens or using the wrong network may result in lost funds.'

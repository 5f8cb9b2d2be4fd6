import { useNetworkSummary } from '@quorvex/features/social'
import { HStack, Icon, Text } from '@quorvex/ui'
import { createContext, type ReactNode, useContext } from 'react'

type Summary = Record<string, { total?: number }>

const SummaryContext = createContext<Summary>({})

type NetworkSummaryProviderProps = {
  /** The games on the board: "team:" and the id. */
  anchorKeys: string[]
  children: ReactNode
}

/** Asks once for a whole board which of its games the followed players trade. */
export function NetworkSummaryProvider({ anchorKeys, children }: NetworkSummaryProviderProps) {
  const { data = {} } = useNetworkSummary('contest', [...new Set(anchorKeys)])
  return <SummaryContext value={data}>{children}</SummaryContext>
}

/** How many followed players traded on a game. */
export function NetworkBadge({ anchorKey }: { anchorKey: string }) {
  const total = useContext(SummaryContext)[anchorKey]?.total ?? 0
  if (total === 0) return null
  return (
    <HStack gap="xs">
      <Icon name="users" size={14} color="link" />
      <Text variant="caption" color="link">{`${total} you follow`}</Text>
    </HStack>
  )
}

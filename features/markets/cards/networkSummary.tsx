import { useNetworkSummary } from '@quorvex/features/social'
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
export function useFollowedTraders(anchorKey: string): number {
  return useContext(SummaryContext)[anchorKey]?.total ?? 0
}

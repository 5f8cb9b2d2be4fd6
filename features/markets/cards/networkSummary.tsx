import { useNetworkSummary } from '@quorvex/features/social'
import { createContext, type ReactNode, useContext } from 'react'

type Summary = Record<string, { total?: number }>

const SummaryContext = createContext<Summary>({})

type NetworkSummaryProviderProps = {
  /** The games on the board, as "team:" followed by the game's id. */
  anchorKeys: string[]
  children: ReactNode
}

/** Loads for a whole board, with a single request, how many followed players trade on each game. */
export function NetworkSummaryProvider({ anchorKeys, children }: NetworkSummaryProviderProps) {
  const { data = {} } = useNetworkSummary('contest', [...new Set(anchorKeys)])
  return <SummaryContext value={data}>{children}</SummaryContext>
}

/** Returns how many followed players have traded on a game. */
export function useFollowedTraders(anchorKey: string): number {
  return useContext(SummaryContext)[anchorKey]?.total ?? 0
}

/*
 * Resolves the route's parameters to one market of a contest and shows it. `useGame` loads the
 * contest, and `getDef` then looks up the market's definition among what was loaded. The body
 * tests its states in a fixed order: a failure with a retry button, loading, the market itself,
 * and last a notice for a market that wasn't found.
 */
import type { ContestType } from '@quorvex/api'
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { ContentContainer, EmptyState, Skeleton, spacing } from '@quorvex/ui'
import { useLocalSearchParams } from 'expo-router'
import { ScrollView } from 'react-native'
import { useGame } from '../game/useGame'
import { MarketPage } from './MarketPage'
import type { MarketFocus } from './useMarketSelection'

type MarketParams = MarketFocus & {
  market_id: string
  contest_id: string
  contest_type?: ContestType
}

/** The page of a single market: its prices, history and order book. */
export function MarketScreen() {
  const params = useLocalSearchParams<MarketParams>()
  const { market_id, contest_id, contest_type = 'team' } = params
  const paddingBottom = useScrollBottomPadding()
  // The entire result is also spread into `MarketPage`, so whatever `useGame` returns becomes a
  // prop there.
  const page = useGame(contest_id, contest_type)
  const { contest, getDef, isPending, hasFailed, retry } = page
  const definition = getDef(market_id)

  return (
    <ScrollView keyboardShouldPersistTaps="handled">
      <ContentContainer width="wide" style={{ paddingTop: spacing.lg, paddingBottom }}>
        {hasFailed ? (
          <EmptyState title="Couldn't load this market" onRetry={retry} />
        ) : isPending ? (
          <Skeleton.List count={3} height={140} />
        ) : contest && definition ? (
          <MarketPage {...page} contest={contest} definition={definition} focus={params} />
        ) : (
          <EmptyState title="This market is no longer available." />
        )}
      </ContentContainer>
    </ScrollView>
  )
}

/*
 * Reads the contest's id and type from the route, loads it with useGame and shows one of four
 * states: an error with a retry, skeletons, the page, or a notice that the contest is gone.
 */
import type { ContestType } from '@quorvex/api'
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { AboveKeyboard } from '@quorvex/platform/AboveKeyboard'
import { ContentContainer, EmptyState, Skeleton, spacing, VStack } from '@quorvex/ui'
import { useLocalSearchParams } from 'expo-router'
import { ScrollView } from 'react-native'
import { GamePage } from './GamePage'
import { useGame } from './useGame'

type GameParams = { contest_id: string; contest_type?: ContestType }

/** Everything that can be traded on one game, match or tournament. */
export function GameDetail() {
  // A link without a type opens as a team game.
  const { contest_id, contest_type = 'team' } = useLocalSearchParams<GameParams>()
  const paddingBottom = useScrollBottomPadding()
  const page = useGame(contest_id, contest_type)
  const { contest, isPending, hasFailed, retry } = page

  // The order of the checks matters: a missing contest means that it is gone only after failure
  // and loading are ruled out. Handled taps persist, so a price can be pressed while the search
  // keyboard is open, without a first tap to close it.
  return (
    <AboveKeyboard offset={0} style={{ flex: 1 }}>
      <ScrollView keyboardShouldPersistTaps="handled">
        <ContentContainer width="wide" style={{ paddingTop: spacing.lg, paddingBottom }}>
          {hasFailed ? (
            <EmptyState title="Couldn't load this contest" onRetry={retry} />
          ) : isPending ? (
            <VStack gap="lg">
              <Skeleton.Box height={140} />
              <Skeleton.Text variant="h2" width="30%" />
              <Skeleton.List count={3} height={64} />
            </VStack>
          ) : contest ? (
            <GamePage {...page} contest={contest} contestType={contest_type} />
          ) : (
            <EmptyState title="This contest is no longer available." />
          )}
        </ContentContainer>
      </ScrollView>
    </AboveKeyboard>
  )
}

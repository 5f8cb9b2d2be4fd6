/*
 * Offers administrators a button that opens a game's markets. The card shows itself or renders
 * nothing, depending on the role, the contest and its markets; a press sends the contest's id
 * through the mutation from useActivateEvent, whose pending state drives the button's spinner.
 */
import type { BoardContest } from '@quorvex/api'
import { Button, Card, HStack, Icon, Text, VStack } from '@quorvex/ui'
import { useActivateEvent, useIsAdmin } from './activation'

type OpenMarketsCardProps = { contest: BoardContest; closed: boolean }

/** Lets an administrator open the markets of a game that nobody can trade yet. */
export function OpenMarketsCard({ contest, closed }: OpenMarketsCardProps) {
  // False as long as the player's data is missing, so the card never appears before the role is
  // known.
  const isAdmin = useIsAdmin()
  const openMarkets = useActivateEvent()
  const { contest_id, contest_type, markets = [] } = contest
  // A market without sides doesn't count: with markets [{ sides: [] }] this is false and the card
  // can still show.
  const hasMarkets = markets.some(({ sides = [] }) => sides.length > 0)
  // Must stay below the hooks, which React needs to run in the same order on each render.
  if (!isAdmin || closed || hasMarkets || contest_type !== 'team') return null
  return (
    <Card tone="sunken" gap="md">
      <HStack>
        <Icon name="lock" color="textSecondary" />
        <VStack flex={1} gap="none">
          <Text variant="bodyMedium">No markets open on this game</Text>
          <Text variant="caption" color="textSecondary">
            Admin: open them with the league's default markets.
          </Text>
        </VStack>
      </HStack>
      <Button
        title="Open markets"
        loading={openMarkets.isPending}
        onPress={() => openMarkets.mutate(String(contest_id))}
      />
    </Card>
  )
}

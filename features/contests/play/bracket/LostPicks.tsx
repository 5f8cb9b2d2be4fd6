/*
 * Renders a warning card that names the bracket and lists the picks that were not saved. It walks
 * the tree's rounds in order and keeps the games that have a pick, so the lines follow the
 * tournament and not the order in which the picks were made.
 */
import { counted } from '@quorvex/exchange/engagements'
import { Card, Text } from '@quorvex/ui'
import { gameIdOf, type Picks, pickedFor, type Tree } from './tree'

type LostPicksProps = {
  tree: Tree
  picks: Picks
  /** Named where the player has several. */
  bracket?: string
}

/** Says which picks came too late: entries locked before they were saved. */
export function LostPicks({ tree, picks, bracket }: LostPicksProps) {
  // The count is the size of the map, while the lines come from the tree's games. A round without
  // a name is shown by its number, such as “Round 2”.
  return (
    <Card gap="xs" testID="bracket-lost">
      <Text color="warning">
        {`Picks locked before you saved ${counted(picks.size, 'pick')}. Not part of ${bracket ?? 'your bracket'}:`}
      </Text>
      {tree.rounds.flatMap(({ round, games }) =>
        games
          .filter(game => pickedFor(picks, game))
          .map(game => (
            <Text key={gameIdOf(game)} variant="caption" color="textSecondary">
              {`· ${tree.names.get(pickedFor(picks, game) ?? '')} — ${round.round_name ?? `Round ${round.round_number}`}`}
            </Text>
          )),
      )}
    </Card>
  )
}

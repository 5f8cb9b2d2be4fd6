import type { BracketDetail, BracketPick, RoundEvent } from '@quorvex/api'
import { HScroller, HStack, spacing, Text, useTheme, VStack } from '@quorvex/ui'
import { useWindowDimensions, View } from 'react-native'
import { GameCard } from './GameCard'
import { gameIdOf, type Picks, pickedFor, type Tree, type TreeRound } from './tree'

/** For letters of the usual size; both grow with them. */
const COLUMN = { width: 200, header: 44 }
const BETWEEN = spacing.xl

/** In a taller tree the last rounds would stand screens apart: its games are stacked from the top. */
const MOST_IN_TREE = 8

type RoundsProps = {
  tree: Tree
  detail: BracketDetail
  picks: Picks
  unsaved: Picks
  savedPicks: BracketPick[]
  /** Without it nothing can be picked. */
  onPick?: (game: RoundEvent, sideId: string) => void
}

/** A column for each round. In a small tree every game stands between the two that feed it. */
export function Rounds({ tree, detail, picks, unsaved, savedPicks, onPick }: RoundsProps) {
  const { pick_distribution = [], eliminated_side_ids = [] } = detail
  const eliminated = new Set(eliminated_side_ids.map(String))
  const counts = new Map(
    pick_distribution.map(({ round_event_id, pick_side_id, pick_count }) => [
      `${round_event_id}:${pick_side_id}`,
      pick_count,
    ]),
  )
  const isTree = (tree.rounds[0]?.games.length ?? 0) <= MOST_IN_TREE
  const letters = Math.max(1, useWindowDimensions().fontScale)
  const results = new Map(savedPicks.map(pick => [String(pick.round_event_id), pick]))
  return (
    <HScroller contentStyle={{ gap: BETWEEN, minWidth: '100%' }}>
      {tree.rounds.map((column, index) => {
        const feeders = tree.rounds[index - 1]?.games.length ?? 0
        return (
          <View
            key={String(column.round.bracket_round_id)}
            style={{ width: COLUMN.width * letters, maxWidth: 280 * letters, flexGrow: 1 }}
          >
            <RoundHeader column={column} picks={picks} height={COLUMN.header * letters} />
            {column.games.map(game => (
              <View
                key={gameIdOf(game)}
                style={{
                  flexGrow: isTree ? 1 : 0,
                  justifyContent: 'center',
                  paddingVertical: spacing.sm,
                }}
              >
                {isTree && feeders === column.games.length * 2 && <Connector />}
                <GameCard
                  tree={tree}
                  game={game}
                  picks={picks}
                  isUnsaved={unsaved.has(gameIdOf(game))}
                  result={results.get(gameIdOf(game))}
                  eliminated={eliminated}
                  countOf={sideId => counts.get(`${gameIdOf(game)}:${sideId}`) ?? 0}
                  onPick={onPick}
                />
              </View>
            ))}
          </View>
        )
      })}
    </HScroller>
  )
}

type RoundHeaderProps = { column: TreeRound; picks: Picks; height: number }

/** As high in every column: the games of one round stand level with those of the next. */
function RoundHeader({ column, picks, height }: RoundHeaderProps) {
  const { round, rule, games } = column
  const picked = games.filter(game => pickedFor(picks, game)).length
  return (
    <VStack gap="none" style={{ height }}>
      <HStack gap="sm" justify="space-between">
        <Text variant="bodyMedium" numberOfLines={1} style={{ flexShrink: 1 }}>
          {round.round_name ?? `Round ${round.round_number}`}
        </Text>
        <Text variant="numSm" color="textSecondary">{`${picked}/${games.length}`}</Text>
      </HStack>
      {rule && (
        <Text variant="caption" color="textSecondary" numberOfLines={1}>
          {`${rule.win_points ?? 0} ${rule.win_points === 1 ? 'pt' : 'pts'} each`}
          {rule.underdog_bonus && ` · ${rule.underdog_multiplier}× upsets`}
        </Text>
      )}
    </VStack>
  )
}

/** From the two games before to this one: their middles stand at a quarter of its height. */
function Connector() {
  const { colors } = useTheme().theme
  const line = { position: 'absolute', borderColor: colors.borderStrong } as const
  return (
    <>
      <View
        style={{
          ...line,
          left: -BETWEEN,
          width: BETWEEN / 2,
          top: '25%',
          bottom: '25%',
          borderTopWidth: 1,
          borderRightWidth: 1,
          borderBottomWidth: 1,
        }}
      />
      <View
        style={{
          ...line,
          left: -BETWEEN / 2,
          width: BETWEEN / 2,
          top: '50%',
          borderTopWidth: 1,
        }}
      />
    </>
  )
}

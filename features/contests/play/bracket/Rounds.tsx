import type { BracketDetail, BracketPick, RoundEvent } from '@quorvex/api'
import { HScroller, HStack, spacing, Text, useTheme, VStack } from '@quorvex/ui'
import { useWindowDimensions, View } from 'react-native'
import { GameCard } from './GameCard'
import { gameIdOf, type Picks, pickedSideOf, type Tree, type TreeRound } from './tree'

/** Pixels at the default font size. Both grow with the font. */
const COLUMN = { width: 200, header: 44 }
const COLUMN_GAP = spacing.xl

/**
 * With more games than this in the first round, every column is stacked from the top. Drawn as a tree, the
 * last rounds would be screens away from the first.
 */
const MAX_GAMES_IN_TREE = 8

type RoundsProps = {
  tree: Tree
  detail: BracketDetail
  picks: Picks
  unsaved: Picks
  savedPicks: BracketPick[]
  /** When omitted, nothing can be picked. */
  onPick?: (game: RoundEvent, sideId: string) => void
}

/** One column per round. In a small bracket, each game is centred between the two games that feed it. */
export function Rounds({ tree, detail, picks, unsaved, savedPicks, onPick }: RoundsProps) {
  const { pick_distribution = [], eliminated_side_ids = [] } = detail
  const eliminated = new Set(eliminated_side_ids.map(String))
  const counts = new Map(
    pick_distribution.map(({ round_event_id, pick_side_id, pick_count }) => [
      `${round_event_id}:${pick_side_id}`,
      pick_count,
    ]),
  )
  const isTree = (tree.rounds[0]?.games.length ?? 0) <= MAX_GAMES_IN_TREE
  const scale = Math.max(1, useWindowDimensions().fontScale)
  const results = new Map(savedPicks.map(pick => [String(pick.round_event_id), pick]))
  return (
    <HScroller contentStyle={{ gap: COLUMN_GAP, minWidth: '100%' }}>
      {tree.rounds.map((column, index) => {
        const feeders = tree.rounds[index - 1]?.games.length ?? 0
        return (
          <View
            key={String(column.round.bracket_round_id)}
            style={{ width: COLUMN.width * scale, maxWidth: 280 * scale, flexGrow: 1 }}
          >
            <RoundHeader column={column} picks={picks} height={COLUMN.header * scale} />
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

/** Has the same height in every column, so that the games of all rounds line up. */
function RoundHeader({ column, picks, height }: RoundHeaderProps) {
  const { round, rule, games } = column
  const picked = games.filter(game => pickedSideOf(picks, game)).length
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

/** Lines from the two games that feed this one. Their centres are at 25% and 75% of this game's height. */
function Connector() {
  const { colors } = useTheme().theme
  const line = { position: 'absolute', borderColor: colors.borderStrong } as const
  return (
    <>
      <View
        style={{
          ...line,
          left: -COLUMN_GAP,
          width: COLUMN_GAP / 2,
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
          left: -COLUMN_GAP / 2,
          width: COLUMN_GAP / 2,
          top: '50%',
          borderTopWidth: 1,
        }}
      />
    </>
  )
}

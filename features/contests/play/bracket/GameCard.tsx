/*
 * Draws one game as two rows, one for each side, and a result line once the saved pick is closed.
 * GameCard works out who stands in each slot from the tree and the current picks, and passes plain
 * values to SideRow. A press travels up through onPick with the game and side id, and shows only
 * when the parent passes new picks down.
 */
import type { BracketPick, RoundEvent } from '@quorvex/api'
import { selectedState } from '@quorvex/platform/selectedState'
import {
  Badge,
  type BadgeProps,
  Card,
  Divider,
  HStack,
  spacing,
  Text,
  tapFeedback,
  useTheme,
  withAlpha,
} from '@quorvex/ui'
import { memo } from 'react'
import { Pressable } from 'react-native'
import {
  gameIdOf,
  isSameId,
  type Picks,
  pickedSideOf,
  type Slot,
  type SlotSide,
  sideFor,
  type Tree,
} from './tree'

type GameCardProps = {
  tree: Tree
  game: RoundEvent
  picks: Picks
  /**
   * Kept apart from picks, which may already hold an unsaved choice for the same game.
   */
  isUnsaved: boolean
  /** The saved pick, with its result. */
  result?: BracketPick
  eliminated: ReadonlySet<string>
  /** Returns how many brackets picked a side in this game. */
  countOf: (sideId: string) => number
  /**
   * Without it, both rows are disabled and the card is read-only.
   */
  onPick?: (game: RoundEvent, sideId: string) => void
}

export function GameCard(props: GameCardProps) {
  const { tree, game, picks, isUnsaved, result, eliminated, countOf, onPick } = props
  // Called as a function, not used as a component: a component defined in here would be a new type
  // on every render, and React would remount both rows each time.
  const renderSlot = (slot: Slot) => {
    const side = sideFor(tree, game, slot, picks)
    const { id } = side
    const isOut = id !== undefined && eliminated.has(id)
    // A row can be pressed only while its side is known, the game has no winner and the side isn't
    // eliminated. Once winning_side_id is set, both rows are closed.
    const isOpen = id !== undefined && !game.winning_side_id && !isOut
    // The side is spread into separate props because memo compares them one by one: a new side
    // object with the same values then doesn't re-render the row. The id check in isPicked keeps a
    // slot without a side from counting as picked.
    return (
      <SideRow
        {...side}
        seed={id === undefined ? undefined : tree.seeds.get(id)}
        count={id === undefined ? 0 : countOf(id)}
        isPicked={id !== undefined && pickedSideOf(picks, game) === id}
        isUnsaved={isUnsaved}
        hasWon={isSameId(game.winning_side_id, id)}
        isOut={isOut}
        game={game}
        onPick={isOpen ? onPick : undefined}
        testID={`bracket-${gameIdOf(game)}-${slot}`}
      />
    )
  }
  return (
    <Card padding="none">
      {renderSlot('home')}
      <Divider />
      {renderSlot('away')}
      {result?.status === 'closed' && <Result pick={result} />}
    </Card>
  )
}

type SideRowProps = SlotSide & {
  seed?: number
  count: number
  isPicked: boolean
  isUnsaved: boolean
  hasWon: boolean
  isOut: boolean
  game: RoundEvent
  /**
   * Receives the game and the side as arguments, so one function can serve all rows. A closure
   * made for each row would be new on every render and undo the memo.
   */
  onPick?: (game: RoundEvent, sideId: string) => void
  testID: string
}

/** Memoised by hand, because a pick re-renders the whole bracket but changes only a few of its many rows. */
const SideRow = memo(function SideRow(props: SideRowProps) {
  const { id, name, pending, seed, count, isPicked, isUnsaved, hasWon, isOut } = props
  const { game, onPick, testID } = props
  const { colors } = useTheme().theme
  // A win takes precedence over a pick for the background. The left border still marks the pick,
  // so a winner that was also picked shows both.
  const background = hasWon
    ? colors.surfaceMuted
    : isPicked
      ? withAlpha(colors.primaryPressed, 0.12)
      : undefined
  return (
    <Pressable
      role="button"
      {...selectedState(isPicked)}
      disabled={!onPick}
      onPress={() => {
        tapFeedback()
        // A slot whose side isn't decided has no id to report. The row is disabled then, and the
        // check also narrows id to a string.
        if (id !== undefined) onPick?.(game, id)
      }}
      testID={testID}
      style={{
        flexDirection: 'row',
        alignItems: 'center',
        gap: spacing.sm,
        minHeight: 44,
        paddingVertical: spacing.xs,
        paddingHorizontal: spacing.sm,
        borderLeftWidth: 3,
        borderLeftColor: isPicked ? (isUnsaved ? colors.warning : colors.primary) : 'transparent',
        backgroundColor: background,
        opacity: isOut ? 0.45 : 1,
      }}
    >
      {seed !== undefined && (
        <Text variant="numSm" color="textSecondary">
          {seed}
        </Text>
      )}
      <Text
        variant={pending ? 'caption' : isPicked ? 'bodyMedium' : 'body'}
        color={pending ? 'textSecondary' : 'text'}
        numberOfLines={pending ? 2 : 1}
        style={[{ flex: 1 }, isOut && { textDecorationLine: 'line-through' }]}
      >
        {name}
      </Text>
      {count > 0 && (
        <Text variant="numSm" color="textSecondary">
          {count}
        </Text>
      )}
      {hasWon && <Badge label="W" tone="positive" size="sm" />}
    </Pressable>
  )
})

/**
 * The "Upset" badge depends on the underdog flag alone, so it can stand beside any of the three
 * results.
 */
function Result({ pick }: { pick: BracketPick }) {
  return (
    <>
      <Divider />
      <HStack gap="xs" paddingX="sm" paddingY="xs">
        <Badge {...resultBadge(pick)} size="sm" />
        {pick.underdog && <Badge label="Upset" tone="warning" size="sm" />}
      </HStack>
    </>
  )
}

/**
 * A win worth 4 points reads "+4", and one without points "+0". Anything other than "win" or
 * "void", even a missing result, reads "Missed", so this relies on GameCard rendering it for
 * closed picks only.
 */
function resultBadge({ result_ind, points = 0 }: BracketPick): BadgeProps {
  if (result_ind === 'win') return { label: `+${points}`, tone: 'positive' }
  if (result_ind === 'void') return { label: 'Void', tone: 'neutral' }
  return { label: 'Missed', tone: 'negative' }
}

/*
 * Shows one game as a card whose header folds and unfolds its markets, with a `PickCell` for each
 * side. Which sides are picked is read from `pickState.tallies`, keyed by the hash of the side;
 * the card itself remembers only whether it was folded by hand. Taps on a cell go up through
 * `onPick`, so the parent decides what a tap means.
 */
import type { MarketType } from '@quorvex/api'
import { formatLocalDate } from '@quorvex/frame/dates'
import { Badge, Card, HStack, Icon, Text, VStack } from '@quorvex/ui'
import { type Ref, useState } from 'react'
import { Pressable, View } from 'react-native'
import { PickCell } from './PickCell'
import type { PickBoardContest, PickBoardSide } from './pickBoard'
import { hashOf, hasPick, type PickState, sidesOf } from './picks'

type GameCardProps = {
  game: PickBoardContest
  pickState: PickState
  marketType?: MarketType
  /**
   * Receives the side as the board holds it; callers derive the hash themselves.
   */
  onPick: (side: PickBoardSide) => void
  ref?: Ref<View>
}

export function GameCard({ game, pickState, marketType, onPick, ref }: GameCardProps) {
  const { label, live, closed, period, markets, contestId } = game
  // The state stays undefined until the first tap, and the default then follows `closed`: an
  // untouched card folds by itself when its game closes. After a tap the player's choice wins,
  // whatever `closed` becomes.
  const [isOpen = !closed, setIsOpen] = useState<boolean>()
  // Counts sides, not markets: two picked sides of one market make 2.
  const picked = sidesOf(game).filter(side => pickState.tallies.has(hashOf(side))).length
  return (
    <View ref={ref} collapsable={false}>
      <Card gap="md">
        <Pressable
          role="button"
          aria-label={`${label}, ${isOpen ? 'collapse' : 'expand'}`}
          aria-expanded={isOpen}
          onPress={() => setIsOpen(!isOpen)}
          testID={`contest-${contestId}`}
        >
          <HStack gap="sm">
            <VStack gap="none" flex={1}>
              <Text variant="h3">{label}</Text>
              <Text variant="caption" color="textSecondary">
                {captionOf(game, pickState)}
              </Text>
            </VStack>
            {live && (
              <Badge label={period ?? 'Live'} tone={pickState.isWager ? 'live' : 'neutral'} />
            )}
            {!isOpen && picked > 0 && <Badge label={`${picked} picked`} tone="primary" />}
            <Icon name={isOpen ? 'chevron-down' : 'chevron-right'} color="textTertiary" />
          </HStack>
        </Pressable>
        {isOpen &&
          markets.map(market => (
            <VStack key={market.key} gap="sm">
              {markets.length > 1 && (
                <Text variant="label" color="textSecondary">
                  {market.label}
                </Text>
              )}
              <HStack gap="sm" align="stretch" style={{ flexWrap: 'wrap' }}>
                {market.sides.map(side => (
                  <PickCell
                    key={hashOf(side)}
                    side={side}
                    market={market}
                    game={game}
                    pickState={pickState}
                    marketType={marketType}
                    onPress={() => onPick(side)}
                  />
                ))}
              </HStack>
            </VStack>
          ))}
      </Card>
    </View>
  )
}

function captionOf({ scheduledAt, markets }: PickBoardContest, { tallies }: PickState): string {
  // Counts markets without a pick. With 3 markets and a pick in one of them, the caption says "2
  // of 3 left".
  const open = markets.filter(market => !hasPick(market, hash => tallies.has(hash))).length
  const left = open === 0 ? 'All picked' : `${open} of ${markets.length} left`
  const start = scheduledAt && formatLocalDate(scheduledAt, 'weekdayTime')
  // A game with a single market shows no progress, and a missing start time is dropped together
  // with its separator.
  return [start, markets.length > 1 && left].filter(Boolean).join(' · ')
}

/*
 * Lets a player pick sides without a stake, and after a successful pick scrolls on to the next
 * game that needs one. A tap on a side goes through `pick`, which either removes the existing pick
 * or creates a new one. The scroll happens only after the server's answer, so `lastPressed`
 * records which tap is the latest and lets an outdated answer be ignored.
 */
import { useCreatePick, useRemovePick } from '@quorvex/exchange/engagements'
import { successFeedback, VStack } from '@quorvex/ui'
import { useRef } from 'react'
import type { View } from 'react-native'
import { usePlayScroll } from '../../frame/PlayScroll'
import type { PlayProps } from '../playProps'
import { GameCard } from './GameCard'
import { Notes } from './Notes'
import { PicksUnavailable } from './PicksUnavailable'
import type { PickBoardSide } from './pickBoard'
import { hashOf, nextGameToPick } from './picks'
import { Summary } from './Summary'
import { usePickBoard } from './usePickBoard'

/** Players pick one side of each market. A second tap on a side removes the pick. */
export function PickemPlay(props: PlayProps<'competition'>) {
  const { engagement, detail } = props.detail
  const { engagement_key, market_type: marketType } = engagement
  const { board, pickState, notes, ownPicks } = usePickBoard(props)
  const createPick = useCreatePick()
  const removePick = useRemovePick(engagement_key)
  // Mounted cards by game key, so that a game found on the board can be turned into a view to
  // scroll to.
  const cards = useRef(new Map<string, View>())
  const { centerOn, stopScroll } = usePlayScroll()
  // A ref and not state: the delayed callbacks must read the current value, not that of the render
  // in which they were made.
  const lastPressed = useRef('')

  const pick = (side: PickBoardSide) => {
    const order_context_hash = hashOf(side)
    lastPressed.current = order_context_hash
    const { tallies, limit, entriesMade } = pickState
    const picked = tallies.get(order_context_hash)?.firstPick
    if (picked) {
      return removePick.mutate(String(picked.competition_pick_id))
    }
    createPick.mutate(
      { engagement_key, order_context_hash },
      {
        onSuccess: () => {
          successFeedback()
          // `entriesMade` dates from before this pick, hence the + 1: with a limit of 5 and 4
          // made, the entry is now full and there is nowhere to scroll. A limit of 0 never stops
          // here.
          if (limit > 0 && entriesMade + 1 >= limit) return
          const next = nextGameToPick(board, order_context_hash, pickState)
          requestAnimationFrame(() => {
            // Don't scroll if the player has touched the page since.
            if (lastPressed.current !== order_context_hash) return
            centerOn(cards.current.get(next?.key ?? '') ?? null)
          })
        },
      },
    )
  }

  // A touch starts before its press is reported, so tapping a side first clears `lastPressed` here
  // and then sets it again in `pick`.
  const cancelScroll = () => {
    lastPressed.current = ''
    stopScroll()
  }

  return (
    <VStack gap="lg" onPointerDown={cancelScroll}>
      <Summary detail={detail} pickState={pickState} marketType={marketType} />
      <PicksUnavailable picks={ownPicks} />
      {board.map(game => (
        <GameCard
          key={game.key}
          ref={card => {
            // React calls the returned cleanup when the card goes away, which keeps unmounted
            // views out of the map.
            if (card) cards.current.set(game.key, card)
            return () => void cards.current.delete(game.key)
          }}
          game={game}
          pickState={{ ...pickState, isRemoving: removePick.isPending }}
          marketType={marketType}
          onPick={pick}
        />
      ))}
      <Notes notes={notes} failures={[createPick.error, removePick.error]} />
    </VStack>
  )
}

import type { OrderContextHash } from '@quorvex/api'
import { useCreateContestParlay, useCreatePick } from '@quorvex/exchange/engagements'
import { combinedDecimal, decimalToAmerican, parlayLegOdds } from '@quorvex/exchange/odds'
import { usePrices } from '@quorvex/frame/realtime'
import { VStack } from '@quorvex/ui'
import { useState } from 'react'
import type { PlayProps } from '../../playProps'
import { useOnceDone } from '../../useOnceDone'
import { GameCard } from '../GameCard'
import { Notes } from '../Notes'
import { PicksUnread } from '../PicksUnread'
import { nameOf, type PickBoardContest, type PickBoardSide } from '../pickBoard'
import { hashOf } from '../picks'
import { Summary } from '../Summary'
import { titleIn, useEntry } from '../useEntry'
import { OwnParlays } from './OwnParlays'
import { useParlayFooter } from './useParlayFooter'
import { WagerSheet } from './WagerSheet'

/** A stake on one outcome is entered, or a parlay that has been built is reviewed. */
type Sheet = 'stake' | 'parlay'

/** Stakes on single outcomes and on parlays, from the contest's own balance. */
export function WagerPlay(props: PlayProps<'competition'>) {
  const { engagement, detail } = props.detail
  const { engagement_key, market_type: marketType } = engagement
  const { board, picking, parlays, notes, own } = useEntry(props)
  const createPick = useCreatePick()
  const createParlay = useCreateContestParlay()
  const [sheet, setSheet] = useState<Sheet>()
  const [isBuilding, setIsBuilding] = useState(false)
  // Both outlast their sheets, which keep their words while they close.
  const [side, setSide] = useState<OrderContextHash>('')
  const [legs, setLegs] = useState<OrderContextHash[]>([])
  const [stake, setStake] = useState('10')

  const prices = usePrices([...legs, side])
  const priceOf = (hash: OrderContextHash) => prices.get(hash)?.best_price || undefined
  const oddsOf = (hash: OrderContextHash) => {
    const price = priceOf(hash)
    return price === undefined ? undefined : parlayLegOdds(price)
  }
  const combined = combinedOdds(legs.map(priceOf))
  const closeSheet = () => setSheet(undefined)
  const endParlay = () => {
    closeSheet()
    setIsBuilding(false)
  }
  const builtLegs = isBuilding ? legs : undefined
  useParlayFooter({
    legs: builtLegs,
    combined,
    onReview: () => setSheet('parlay'),
    onCancel: endParlay,
  })

  const choose = (chosen: PickBoardSide) => {
    const hash = hashOf(chosen)
    if (isBuilding) {
      return setLegs(legs.includes(hash) ? legs.filter(leg => leg !== hash) : [...legs, hash])
    }
    setSide(hash)
    setSheet('stake')
  }
  const placeWager = (amount: number) => {
    setStake(String(amount))
    createPick.mutate({ engagement_key, order_context_hash: side, stake: amount })
  }
  useOnceDone(createPick, ({ order_context_hash }) => {
    // The player may have gone on to another outcome: that one isn't placed.
    if (sheet === 'stake' && order_context_hash === side) closeSheet()
  })
  const placeParlay = (amount: number) => {
    setStake(String(amount))
    createParlay.mutate({
      engagement_key,
      legs: legs.map(order_context_hash => ({ order_context_hash })),
      stake: amount,
    })
  }
  useOnceDone(createParlay, () => {
    // The player may have cancelled building it, and have an outcome open by now.
    if (isBuilding) endParlay()
  })

  const words = wordsFor(board, side)
  const terms = { balance: picking.balance, marketType, initial: stake }
  return (
    <VStack gap="lg">
      <Summary
        detail={detail}
        picking={{ ...picking, legs: builtLegs }}
        marketType={marketType}
        stake={Number(stake)}
      />
      <PicksUnread picks={own} />
      {board.map(game => (
        <GameCard
          key={game.key}
          game={game}
          picking={{ ...picking, legs: builtLegs }}
          marketType={marketType}
          onPick={choose}
        />
      ))}
      <OwnParlays
        parlays={parlays}
        marketType={marketType}
        titleOf={hash => titleIn(detail.contracts, hash)}
      />
      <Notes notes={notes} failures={[createPick.error, createParlay.error]} />
      <WagerSheet
        {...terms}
        visible={sheet === 'stake' && words !== undefined}
        onClose={closeSheet}
        title={words?.title ?? ''}
        subtitle={words?.subtitle}
        odds={oddsOf(side)}
        placing={createPick.isPending}
        onPlace={placeWager}
        onAddLeg={() => {
          closeSheet()
          setIsBuilding(true)
          setLegs([side])
        }}
      />
      <WagerSheet
        {...terms}
        visible={sheet === 'parlay'}
        onClose={closeSheet}
        title={`Parlay · ${legs.length} legs`}
        odds={combined}
        legs={legs.map(hash => ({
          key: hash,
          ...(wordsFor(board, hash) ?? { title: titleIn(detail.contracts, hash) }),
          odds: oddsOf(hash),
        }))}
        placing={createParlay.isPending}
        disabledReason={combined === undefined ? 'A leg has no price right now' : undefined}
        onPlace={placeParlay}
      />
    </VStack>
  )
}

/** American odds; none while a leg has no price. */
function combinedOdds(prices: (number | undefined)[]): number | undefined {
  const known = prices.flatMap(price => price ?? [])
  if (known.length < 2 || known.length < prices.length) return undefined
  return decimalToAmerican(combinedDecimal(known))
}

function wordsFor(board: PickBoardContest[], hash: OrderContextHash) {
  for (const game of board) {
    for (const market of game.markets) {
      const side = market.sides.find(each => hashOf(each) === hash)
      if (side) return { title: nameOf(side), subtitle: `${game.label} · ${market.label}` }
    }
  }
  return undefined
}

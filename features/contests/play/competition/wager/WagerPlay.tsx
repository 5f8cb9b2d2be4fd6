import type { OrderContextHash } from '@quorvex/api'
import { useCreateContestParlay, useCreatePick } from '@quorvex/exchange/engagements'
import { combinedDecimal, decimalToAmerican, parlayLegOdds } from '@quorvex/exchange/odds'
import { useAskToLeave } from '@quorvex/frame'
import { usePrices } from '@quorvex/frame/realtime'
import { UnheardAnswer } from '@quorvex/frame/writes'
import { Skeleton, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { useKept } from '../../../useKept'
import type { PlayProps } from '../../playProps'
import { GameCard } from '../GameCard'
import { Notes } from '../Notes'
import { PicksUnread } from '../PicksUnread'
import { nameOf, type PickBoardContest, type PickBoardSide } from '../pickBoard'
import { hashOf } from '../picks'
import { Summary } from '../Summary'
import { titleIn, useEntry } from '../useEntry'
import { LostLegs } from './LostLegs'
import { OwnParlays } from './OwnParlays'
import { useParlayFooter } from './useParlayFooter'
import { WagerSheet } from './WagerSheet'
import { lostLegs } from './wager'

/** A stake on one outcome is entered, or a parlay that has been built is reviewed. */
type Sheet = 'stake' | 'parlay'

/** Its legs outlast it: its sheet keeps its words while it closes. */
type Parlay = { isBuilding: boolean; legs: OrderContextHash[] }

const NO_PARLAY: Parlay = { isBuilding: false, legs: [] }

/** Stakes on single outcomes and on parlays, from the contest's own balance. */
export function WagerPlay(props: PlayProps<'competition'>) {
  const { engagement, detail } = props.detail
  const { engagement_key, market_type: marketType } = engagement
  const { board, isReading, picking, parlays, notes, own } = useEntry(props)
  const createPick = useCreatePick()
  const createParlay = useCreateContestParlay((sent, failure) => {
    if (isRefusal(failure)) return
    closeSheet()
    // Another may be in the making by now.
    const asked = sent.legs.map(({ order_context_hash }) => order_context_hash)
    changeParlay(now => (String(now.legs) === String(asked) ? { ...now, isBuilding: false } : now))
  })
  const [sheet, setSheet] = useState<Sheet>()
  // Outlasts its sheet as well.
  const [side, setSide] = useState<OrderContextHash>('')
  const [parlay, changeParlay] = useKept(`parlay ${engagement_key}`, NO_PARLAY)
  const lost = lostLegs(board, parlay.legs)
  const legs = parlay.legs.filter(leg => !lost.has(leg))
  // Nothing is left to build once the contest, or its last game, is over.
  const isBuilding = parlay.isBuilding && props.canPlay && picking.isUnderWay
  // Placed from a page that was left, or with a leg lost, there may be no parlay to review any more.
  if (sheet === 'parlay' && !(isBuilding && legs.length > 1)) setSheet(undefined)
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
    changeParlay(now => ({ ...now, isBuilding: false }))
  }
  const builtLegs = isBuilding ? legs : undefined
  useParlayFooter({
    legs: builtLegs,
    combined,
    onReview: () => setSheet('parlay'),
    onCancel: endParlay,
  })

  useAskToLeave(isBuilding && legs.length > 1 && !createParlay.isPending, {
    title: 'Leave without placing your parlay?',
    message: 'Its legs wait here for you. Their odds may change.',
    confirmLabel: 'Leave',
    cancelLabel: 'Stay',
    destructive: true,
  })

  const choose = (chosen: PickBoardSide) => {
    const hash = hashOf(chosen)
    if (isBuilding) {
      return changeParlay(now => {
        const others = now.legs.filter(leg => leg !== hash)
        const isLeg = others.length < now.legs.length
        return { ...now, legs: isLeg ? others : [...now.legs, hash] }
      })
    }
    setSide(hash)
    setSheet('stake')
  }
  const placeWager = (amount: number) => {
    setStake(String(amount))
    createPick.mutate(
      { engagement_key, order_context_hash: side, stake: amount },
      { onSettled: (_pick, failure) => !isRefusal(failure) && closeSheet() },
    )
  }
  const placeParlay = (amount: number) => {
    setStake(String(amount))
    // By now the player has read which legs were lost.
    changeParlay(now => ({ ...now, legs }))
    createParlay.mutate({
      engagement_key,
      legs: legs.map(order_context_hash => ({ order_context_hash })),
      stake: amount,
    })
  }

  const words = wordsFor(board, side)
  // While a parlay is on its way, its legs may be in time yet.
  const lostNote = parlay.isBuilding && props.canPlay && !createParlay.isPending && (
    <LostLegs contracts={detail.contracts} reasons={lost} />
  )
  const terms = { balance: picking.balance, marketType, initial: stake }
  return (
    <VStack gap="lg">
      <Summary detail={detail} picking={{ ...picking, legs: builtLegs }} marketType={marketType} />
      {lostNote}
      <PicksUnread picks={own} />
      {isReading && <Skeleton.List count={3} height={160} />}
      {(isReading ? [] : board).map(game => (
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
          changeParlay(() => ({ isBuilding: true, legs: [side] }))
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
      >
        {lostNote}
      </WagerSheet>
    </VStack>
  )
}

/** A lost answer is none: what may stand already is not offered again. */
function isRefusal(failure: Error | null): boolean {
  return failure !== null && !(failure instanceof UnheardAnswer)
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

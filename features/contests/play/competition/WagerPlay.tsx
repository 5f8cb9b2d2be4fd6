/*
 * Runs the wagering side of a contest: a tap on a side opens a sheet for a single stake, or adds a
 * leg while a parlay is being built. `openSide`, `legs` and `isReviewing` decide which of the two
 * sheets is open, and both sheets start from the same `stake`. Choices are kept as hashes, so
 * titles and odds are looked up on each render and follow the current board and prices. Placing
 * goes through a mutation, whose outcome decides whether the sheet closes.
 */
import type { OrderContextHash } from '@quorvex/api'
import { UnheardAnswer, useCreateParlay, useCreatePick } from '@quorvex/exchange/engagements'
import { combinedDecimal, decimalToAmerican, parlayLegOdds } from '@quorvex/exchange/odds'
import { usePrices } from '@quorvex/frame/realtime'
import { VStack } from '@quorvex/ui'
import { useState } from 'react'
import type { PlayProps } from '../kinds'
import { GameCard } from './GameCard'
import { Notes } from './Notes'
import { OwnParlays } from './OwnParlays'
import { PicksUnread } from './PicksUnread'
import { nameOf, type PickBoardContest, type PickBoardSide } from './pickBoard'
import { hashOf } from './picks'
import { Summary } from './Summary'
import { titleIn, useEntry } from './useEntry'
import { useParlayFooter } from './useParlayFooter'
import { WagerSheet } from './WagerSheet'

/** Stakes on single outcomes and on parlays, from the contest's own balance. */
export function WagerPlay(props: PlayProps<'competition'>) {
  const { engagement, detail } = props.detail
  const { engagement_key, market_type: marketType } = engagement
  const { board, picking, parlays, notes, own } = useEntry(props)
  const createPick = useCreatePick()
  const createParlay = useCreateParlay()
  const [openSide, setOpenSide] = useState<OrderContextHash>()
  // Undefined means that no parlay is being built; an empty array means that one is, with its legs
  // all taken out again. Tests for truthiness rely on this, since an empty array is truthy.
  const [legs, setLegs] = useState<OrderContextHash[]>()
  const [isReviewing, setIsReviewing] = useState(false)
  // Kept as text, and replaced by the amount last submitted.
  const [stake, setStake] = useState('10')

  // Asks only for the prices that the sheets and the parlay need, not for the whole board.
  const prices = usePrices([...(legs ?? []), ...(openSide ? [openSide] : [])])
  // `||` rather than `??`, so that a price of 0 also counts as no price.
  const priceOf = (hash: OrderContextHash) => prices.get(hash)?.best_price || undefined
  const oddsOf = (hash: OrderContextHash) => {
    const price = priceOf(hash)
    return price === undefined ? undefined : parlayLegOdds(price)
  }
  const combined = combinedOdds((legs ?? []).map(priceOf))
  // Clears both states. If `isReviewing` stayed true, the next parlay would open its review sheet
  // with the first leg.
  const endParlay = () => {
    setLegs(undefined)
    setIsReviewing(false)
  }
  useParlayFooter({ legs, combined, onReview: () => setIsReviewing(true), onCancel: endParlay })

  const choose = (side: PickBoardSide) => {
    const hash = hashOf(side)
    // Without a parlay under way a tap opens the single wager sheet. Otherwise it toggles the leg:
    // a second tap on the same side takes it out.
    if (!legs) return setOpenSide(hash)
    setLegs(legs.includes(hash) ? legs.filter(leg => leg !== hash) : [...legs, hash])
  }
  const placeWager = (amount: number, hash: OrderContextHash) => {
    // Stored before the answer arrives, so the amount is remembered even if the wager fails.
    setStake(String(amount))
    const close = () => setOpenSide(undefined)
    createPick.mutate(
      { engagement_key, order_context_hash: hash, stake: amount },
      { onSuccess: close, onError: unlessRefused(close) },
    )
  }
  // Takes the legs as an argument, so the request holds exactly those on the sheet when the player
  // confirmed.
  const placeParlay = (amount: number, chosen: OrderContextHash[]) => {
    setStake(String(amount))
    createParlay.mutate(
      {
        engagement_key,
        legs: chosen.map(order_context_hash => ({ order_context_hash })),
        stake: amount,
      },
      { onSuccess: endParlay, onError: unlessRefused(endParlay) },
    )
  }

  // Also undefined when the side is no longer on the board, in which case the sheet is hidden
  // although `openSide` is still set.
  const open = openSide === undefined ? undefined : wordsFor(board, openSide)
  const sheet = { balance: picking.balance, marketType, initial: stake }
  return (
    <VStack gap="lg">
      <Summary detail={detail} picking={{ ...picking, legs }} marketType={marketType} />
      <PicksUnread picks={own} />
      {board.map(game => (
        <GameCard
          key={game.key}
          game={game}
          picking={{ ...picking, legs }}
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
        {...sheet}
        visible={open !== undefined}
        onClose={() => setOpenSide(undefined)}
        title={open?.title ?? ''}
        subtitle={open?.subtitle}
        odds={openSide === undefined ? undefined : oddsOf(openSide)}
        placing={createPick.isPending}
        onPlace={amount => openSide && placeWager(amount, openSide)}
        onAddLeg={() => {
          // The side on the sheet becomes the parlay's first leg. It has to be read before
          // `openSide` is cleared, and React applies both updates in one render.
          setLegs(openSide ? [openSide] : [])
          setOpenSide(undefined)
        }}
      />
      <WagerSheet
        {...sheet}
        visible={legs !== undefined && isReviewing}
        onClose={() => setIsReviewing(false)}
        title={`Parlay · ${legs?.length ?? 0} legs`}
        odds={combined}
        legs={legs?.map(hash => ({
          key: hash,
          ...(wordsFor(board, hash) ?? { title: titleIn(detail.contracts, hash) }),
          odds: oddsOf(hash),
        }))}
        placing={createParlay.isPending}
        disabledReason={combined === undefined ? 'A leg has no price right now' : undefined}
        onPlace={amount => legs && placeParlay(amount, legs)}
      />
    </VStack>
  )
}

/** What may stand already is not offered again. */
function unlessRefused(close: () => void) {
  // `UnheardAnswer` closes the sheet just as success does, because sending again might place the
  // same stake twice. Any other error leaves the sheet open with its amount, so the player can
  // change it or try again.
  return (error: Error) => {
    if (error instanceof UnheardAnswer) close()
  }
}

/** American odds; none while a leg has no price. */
function combinedOdds(prices: (number | undefined)[]): number | undefined {
  // `flatMap` drops the missing prices, because an empty array adds nothing to the result.
  const known = prices.flatMap(price => price ?? [])
  // A shorter list shows that a leg has no price: of three legs with two prices, `known` has 2
  // entries and the result is undefined. A single leg isn't a parlay, so it gets no combined odds
  // either.
  if (known.length < 2 || known.length < prices.length) return undefined
  return decimalToAmerican(combinedDecimal(known))
}

function wordsFor(board: PickBoardContest[], hash: OrderContextHash) {
  // Searches the games in board order and stops at the first side with this hash. Callers must
  // handle undefined: the parlay sheet then takes the leg's title from the contest's contracts.
  for (const game of board) {
    for (const market of game.markets) {
      const side = market.sides.find(each => hashOf(each) === hash)
      if (side) return { title: nameOf(side), subtitle: `${game.label} · ${market.label}` }
    }
  }
  return undefined
}

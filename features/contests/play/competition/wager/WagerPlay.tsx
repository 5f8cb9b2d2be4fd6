/*
 * Runs the play page of a contest in which players stake on outcomes. Pressing an outcome opens
 * the stake sheet or, while a parlay is being built, adds or removes a leg; the parlay is then
 * reviewed in a second sheet. The open sheet and the kept legs together decide which mode applies,
 * and the footer is given only while legs are in use. The stake text is shared, so the amount
 * handed over by one sheet is what the other opens with.
 */
import type { OrderContextHash } from '@quorvex/api'
import { useCreateContestParlay, useCreateWager } from '@quorvex/exchange/engagements'
import { combinedDecimal, decimalToAmerican, parlayLegOdds } from '@quorvex/exchange/odds'
import { useInnerPage } from '@quorvex/frame'
import { usePrices } from '@quorvex/frame/realtime'
import { Fieldset, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { usePlayFooter } from '../../../frame/PlayFooter'
import type { PlayProps } from '../../playProps'
import { GameCard } from '../GameCard'
import { Notes } from '../Notes'
import { PicksUnavailable } from '../PicksUnavailable'
import { nameOf, type PickBoardContest, type PickBoardSide } from '../pickBoard'
import { hashOf } from '../picks'
import { Summary } from '../Summary'
import { outcomeTitle, usePickBoard } from '../usePickBoard'
import { OwnParlays } from './OwnParlays'
import { parlayFooter } from './parlayFooter'
import { WagerSheet } from './WagerSheet'

/** `stake` is for a single outcome, `parlay` for the parlay that the player has built. */
type Sheet = 'stake' | 'parlay'

/** Players stake on single outcomes and on parlays, from the balance that the contest gives them. */
export function WagerPlay(props: PlayProps<'competition'>) {
  const { engagement, detail } = props.detail
  const { engagement_key, market_type: marketType } = engagement
  const { board, pickState, parlays, notes, ownPicks } = usePickBoard(props)
  const createWager = useCreateWager(engagement_key)
  const createParlay = useCreateContestParlay(engagement_key)
  // Undefined means that no sheet is open. After a parlay is placed this stays "parlay", and it is
  // the lack of legs that hides the sheet.
  const [sheet, setSheet] = useState<Sheet>()
  /**
   * The legs of the parlay that is being built. They are kept, but not used, while the
   * sheet for a single stake is open.
   */
  const [keptLegs, setBuiltLegs] = useState<OrderContextHash[]>()
  const builtLegs = sheet === 'stake' ? undefined : keptLegs
  // The outcome and the legs that the sheets show. They are kept after a sheet closes, because it stays
  // visible until its closing animation ends.
  const [side, setSide] = useState<OrderContextHash>('')
  const [legs, setLegs] = useState<OrderContextHash[]>([])
  // Setting state while rendering makes React render again at once with the new legs. The
  // comparison by identity ends that loop, and it leaves `legs` as the very array in `builtLegs`,
  // which the checks on a sent parlay rely on.
  if (builtLegs && builtLegs !== legs) setLegs(builtLegs)
  const [stake, setStake] = useState('10')

  const prices = usePrices([...legs, side])
  // A price of 0 counts as no price, just like a missing one.
  const priceOf = (hash: OrderContextHash) => prices.get(hash)?.best_price || undefined
  const oddsOf = (hash: OrderContextHash) => {
    const price = priceOf(hash)
    return price === undefined ? undefined : parlayLegOdds(price)
  }
  const combined = combinedOdds(legs.map(priceOf))
  const closeSheet = () => setSheet(undefined)
  const discardParlay = () => setBuiltLegs(undefined)
  // Closing the sheet alone would bring kept legs back into use, because they are set aside only
  // while the stake sheet is open.
  const closeStake = () => {
    closeSheet()
    discardParlay()
  }
  const startParlay = (typed: string) => {
    setStake(typed)
    // An outcome among the kept legs resumes that parlay, any other starts a new one. With A and B
    // kept, adding from B gives A and B again, while adding from C gives only C.
    setBuiltLegs(keptLegs?.includes(side) ? keptLegs : [side])
    closeSheet()
  }
  usePlayFooter(
    builtLegs &&
      parlayFooter({
        legs: builtLegs,
        combined,
        onReview: () => setSheet('parlay'),
        onCancel: discardParlay,
      }),
  )
  // The callback opens the stake sheet for `side`, which sets the legs aside without discarding
  // them, so "Add another leg" can resume the parlay.
  useInnerPage(builtLegs !== undefined, () => setSheet('stake'))

  const pressOutcome = (chosen: PickBoardSide) => {
    const hash = hashOf(chosen)
    // A press toggles the leg. Each change makes a new array, so an altered parlay is no longer
    // identical to one that was sent.
    if (builtLegs) {
      return setBuiltLegs(
        builtLegs.includes(hash) ? builtLegs.filter(leg => leg !== hash) : [...builtLegs, hash],
      )
    }
    setSide(hash)
    setSheet('stake')
  }
  const placeWager = (amount: number) => {
    setStake(String(amount))
    createWager.mutate(
      { engagement_key, order_context_hash: side, stake: amount },
      { onSuccess: closeStake },
    )
  }
  const placeParlay = (amount: number) => {
    setStake(String(amount))
    createParlay.mutate(
      { engagement_key, legs, stake: amount },
      // By now the player may be building the next parlay: keep its legs.
      { onSuccessAnywhere: () => setBuiltLegs(now => (now === legs ? undefined : now)) },
    )
  }
  // Compares arrays by identity, so the same legs chosen anew don't count as sent. Without the
  // first test, having no legs and no chosen parlay would match as undefined on both sides.
  const isSendingLegs = builtLegs !== undefined && builtLegs === createParlay.chosen?.legs
  // Set only when the chosen wager is on the outcome in the sheet. Reopening that outcome then
  // shows the stake that was sent, not the current stake text.
  const sent = createWager.chosen?.order_context_hash === side ? createWager.chosen : undefined

  const titles = titlesOf(board, side)
  const closedReason = !pickState.canPlay && 'This contest takes no more wagers.'
  // `initial` serves both sheets, but the stake sheet overrides it after the spread, so the order
  // of its props matters.
  const terms = { balance: pickState.balance, marketType, initial: stake }
  return (
    <VStack gap="lg">
      <Summary
        detail={detail}
        pickState={{ ...pickState, legs: builtLegs }}
        marketType={marketType}
        stake={Number(stake)}
      />
      <PicksUnavailable picks={ownPicks} />
      <Fieldset gap="lg" isSending={isSendingLegs}>
        {board.map(game => (
          <GameCard
            key={game.key}
            game={game}
            pickState={{ ...pickState, legs: builtLegs }}
            marketType={marketType}
            onPick={pressOutcome}
          />
        ))}
      </Fieldset>
      <OwnParlays
        parlays={parlays}
        marketType={marketType}
        titleOf={hash => outcomeTitle(detail.contracts, hash)}
      />
      <Notes notes={notes} failures={[createWager.error, createParlay.error]} />
      <WagerSheet
        {...terms}
        visible={sheet === 'stake'}
        closedReason={
          !createWager.isPending && (closedReason || (!titles && 'This selection is closed.'))
        }
        onClose={closeStake}
        title={titles?.title ?? ''}
        subtitle={titles?.subtitle}
        odds={oddsOf(side)}
        placing={createWager.isPending}
        isSending={sent !== undefined}
        initial={sent ? String(sent.stake) : stake}
        onPlace={placeWager}
        onAddLeg={startParlay}
      />
      <WagerSheet
        {...terms}
        visible={sheet === 'parlay' && builtLegs !== undefined}
        closedReason={!createParlay.isPending && closedReason}
        onClose={closeSheet}
        title={`Parlay · ${legs.length} legs`}
        odds={combined}
        legs={legs.map(hash => ({
          key: hash,
          ...(titlesOf(board, hash) ?? { title: outcomeTitle(detail.contracts, hash) }),
          odds: oddsOf(hash),
        }))}
        placing={createParlay.isPending}
        isSending={isSendingLegs}
        disabledReason={combined === undefined ? 'A leg has no price right now' : undefined}
        onPlace={placeParlay}
      />
    </VStack>
  )
}

/** Returns the combined American odds, or undefined while a leg has no price. */
function combinedOdds(prices: (number | undefined)[]): number | undefined {
  // Returning an empty array from `flatMap` drops a missing price, so a shorter result reveals
  // that one was missing.
  const known = prices.flatMap(price => price ?? [])
  // A single leg has no combined odds either. [0.5, undefined] leaves one known price out of two
  // and gives undefined.
  if (known.length < 2 || known.length < prices.length) return undefined
  return decimalToAmerican(combinedDecimal(known))
}

/**
 * Finds an outcome by its hash, but treats one in a closed game as absent. The stake sheet then
 * reports a closed selection, while the parlay sheet falls back to the title from the contracts.
 */
function titlesOf(board: PickBoardContest[], hash: OrderContextHash) {
  for (const game of board) {
    for (const market of game.markets) {
      const side = market.sides.find(each => hashOf(each) === hash)
      if (side && !game.closed)
        return { title: nameOf(side), subtitle: `${game.label} · ${market.label}` }
    }
  }
  return undefined
}

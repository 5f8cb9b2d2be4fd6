/*
 * Puts together the page of a single market, from the link back to its game down to the order
 * book. The selection hook holds the chosen athlete and line, and outcomesAt turns them into the
 * outcomes that the blocks below share. Picking a chip therefore changes the prices, history,
 * closing line and order book together. Tapping a price sends that outcome to the slip, unless the
 * game is closed.
 */
import type { BoardContest, MarketDefinition } from '@quorvex/api'
import { type BoardCell, marketLabel } from '@quorvex/exchange/games'
import { formatWholeDollars } from '@quorvex/exchange/money'
import { useSlip } from '@quorvex/exchange/slip'
import { Divider, Text, VStack } from '@quorvex/ui'
import { Stack } from 'expo-router'
import { MarketBlock } from '../blocks/MarketBlock'
import { selectionOf } from '../cards/selection'
import { ClosedBanner } from '../game/ClosedBanner'
import type { useGame } from '../game/useGame'
import { AthleteSwitcher } from './AthleteSwitcher'
import { BackToGameCard } from './BackToGameCard'
import { ClosingLineCard } from './ClosingLineCard'
import { LineChips } from './LineChips'
import { outcomesAt } from './marketView'
import { OrderBook } from './OrderBook'
import { PriceHistory } from './PriceHistory'
import { type MarketFocus, useMarketSelection } from './useMarketSelection'

type MarketPageProps = Pick<ReturnType<typeof useGame>, 'event' | 'status'> & {
  contest: BoardContest
  definition: MarketDefinition
  focus: MarketFocus
}

/**
 * The definition must be there already, since the heading and the kind of market come from it. The
 * contest may lack the market.
 */
export function MarketPage({ contest, definition, event, status, focus }: MarketPageProps) {
  const toggle = useSlip(slip => slip.toggle)
  const { title: contestTitle = '', participants, markets = [] } = contest
  const { market_id, description = '' } = definition
  const { closed } = status
  const isOnAthletes = definition.level === 'athlete'

  // Ids are compared as strings, so a number on one side and a string on the other still match.
  const marketOnBoard = markets.find(market => String(market.market_id) === String(market_id))
  // A market that isn't on the board is replaced by its bare id, which lets the page open without
  // any offers. Volume and liquidity are then left out, because `marketOnBoard` stays undefined.
  const market = marketOnBoard ?? { market_id }
  const { subjects, subject, pickSubject, lines, line, pickLine } = useMarketSelection(
    contest,
    market,
    definition,
    focus,
  )
  const outcomes = outcomesAt(contest, market, definition, subject, line)
  // History and closing line follow the first outcome and use the second as its opposite. The
  // order book needs both, so a market with a single outcome has none.
  const [first, second] = outcomes

  // Used for the slip and the order book alike, so that both describe the market in the same
  // words. The order book also gets the start time.
  const context = { marketDescription: description, contestTitle }
  // A price of 0.62 is kept, while 0 counts as missing, just like undefined, and becomes 0.5.
  const select = (cell: BoardCell) => {
    // Stops a tap on a closed game from reaching the slip, whatever the block itself does with
    // `closed`.
    if (closed) return
    // Without a price, the ticket starts at 50¢.
    const priced = { ...cell, price: cell.price || 0.5 }
    toggle(selectionOf(priced, context))
  }

  return (
    <VStack gap="lg">
      <Stack.Screen options={{ title: description }} />
      <BackToGameCard contest={contest} event={event} status={status} />
      {closed && <ClosedBanner />}
      <VStack gap="xs">
        <Text variant="h1" role="heading" aria-level={1}>
          {description}
        </Text>
        {isOnAthletes && subject && <Text variant="h3">{subject.name}</Text>}
        {marketOnBoard && (
          <Text variant="caption" color="textSecondary">
            Volume {formatWholeDollars(marketOnBoard.volume ?? 0)} · Liquidity{' '}
            {formatWholeDollars(marketOnBoard.liquidity ?? 0)}
          </Text>
        )}
      </VStack>
      {isOnAthletes && (
        <AthleteSwitcher athletes={subjects} selected={subject} onSelect={pickSubject} />
      )}
      {first?.requiresLine && (
        <LineChips
          lines={lines}
          selected={line}
          isSpread={definition.type === 'Spread'}
          onSelect={pickLine}
        />
      )}
      <MarketBlock
        description={marketLabel({ market_id, description }, definition)}
        outcomes={outcomes}
        participants={subject ? [subject] : participants}
        closed={closed}
        onSelect={select}
      />
      <PriceHistory
        orderContextHash={first?.orderContextHash}
        title={first?.title}
        oppositeTitle={second?.title}
      />
      {closed && first && (
        <ClosingLineCard
          orderContextHash={first.orderContextHash}
          oppositeHash={second?.orderContextHash}
          title={first.title}
          oppositeTitle={second?.title}
        />
      )}
      {first && second && (
        <>
          <Divider />
          <OrderBook
            outcomes={[first, second]}
            context={{ ...context, scheduledAt: contest.scheduled_datetime }}
            closed={closed}
          />
        </>
      )}
    </VStack>
  )
}

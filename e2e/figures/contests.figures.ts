import type { EngagementDetail, SquaresPayoutRule, StandingsPage } from '@quorvex/api'
import { defaultJoinOptions } from '@quorvex/exchange/engagements'
import { joinCost } from '@quorvex/features/contests/detail/entryPermissions'
import { formatStandings } from '@quorvex/features/contests/detail/standings'
import { buildBoard, payoutOf } from '@quorvex/features/contests/play/squares/board'
import {
  type Contest as Board,
  endsAuction,
  mayOweFee,
  patchContest,
} from '@quorvex/features/contests/play/squares/patchContest'
import type { SquaresPush } from '@quorvex/frame/realtime'
import { join } from '@quorvex/service/contests/core/entries'
import { potAccount } from '@quorvex/service/contests/core/money'
import { engagementRecord } from '@quorvex/service/contests/core/records'
import { grade, lock } from '@quorvex/service/contests/core/stages'
import { standingsPage } from '@quorvex/service/contests/core/standings'
import { marketOf, stakeOn } from '@quorvex/service/contests/flash/market'
import { quote } from '@quorvex/service/contests/flash/payouts'
import { CASES, openRandomContest, randomItem } from '@quorvex/service/contests/randomPlay'
import { playerById } from '@quorvex/service/players'
import { asReceived, seedsOf } from './stories'

jest.mock('@quorvex/frame/player', () => ({}))

/**
 * The largest difference that rounding may cause, in dollars. Neither a pot nor the
 * fee on it always divides evenly.
 */
const ROUNDING = 0.025

type Story = ReturnType<typeof openRandomContest>

/** An amount that players are shown, next to the amount that the ledger has moved. */
type Figure = { label: string; shown?: number | string; moved: number }

const rows = Object.keys(CASES).flatMap(name => seedsOf(8).map(seed => [name, seed] as const))

test.each(rows)('players of a %s see the amounts that the ledger moves (seed %i)', (name, seed) => {
  const story = openRandomContest(name, { seed, count: 5 })
  const { world, engagement, players, random } = story
  const kindCheck = KIND_CHECKS[engagement.kind.type]?.(story)
  kindCheck?.next()
  story.play(random(90))
  const figures = checkJoinCost(story)
  kindCheck?.next()
  lock(world, engagement)
  // A poll ends as soon as all players have answered, so it may be over by now.
  const isPlayed = engagement.status === 'locked'
  kindCheck?.next()
  const promised = prizePoolOf(story)
  const before = story.money()
  story.finish()
  kindCheck?.next()
  // A contest is cancelled when nobody else has joined.
  const { paid, settled } =
    engagement.status === 'cancelled' ? { settled: false } : grade(world, engagement)

  if (isPlayed && settled) {
    const gains = story
      .money()
      .map((balances, index) => sumOf(balances) - sumOf(before[index] ?? []))
    const moved = sumOf(gains) / 100
    figures.push(
      { label: 'what was paid', shown: paid, moved },
      { label: 'the prize pool', shown: prizePoolOf(story), moved },
      // The page of a squares board can't know in advance which periods nobody will win.
      ...(engagement.kind.type === 'squares'
        ? []
        : [{ label: 'the promised prize pool', shown: promised, moved }]),
      ...players.flatMap((player, index) =>
        engagement.entries.get(player)?.status === 'active'
          ? {
              label: `the notification of ${index}`,
              shown: notifiedAmount(story, player),
              moved: (gains[index] ?? 0) / 100,
            }
          : [],
      ),
      ...(kindCheck?.next().value ?? []),
    )
  }
  world.clock.stop()
  const isWrong = ({ shown, moved }: Figure) => !(Math.abs(Number(shown) - moved) <= ROUNDING)
  expect(figures.filter(isWrong)).toEqual([])
})

/** Compares the price on the button for joining with the amount that joining costs. */
function checkJoinCost(story: Story): Figure[] {
  const { world, engagement, players, money } = story
  const index = players.findIndex(player => engagement.entries.get(player)?.status !== 'active')
  const { kind, status } = engagement
  const [player] = players.slice(index)
  if (index < 0 || !player || kind.needsNoJoining || status !== 'open') return []
  const shown = joinCost(read(story, player).engagement)
  const { escrow_amount = 0 } = defaultJoinOptions(read(story).engagement)
  const before = sumOf(money()[index] ?? [])
  try {
    join(world, engagement, player, { escrow_amount: escrow_amount * 100 })
  } catch {
    // The contest is full, or the player can't afford it.
    return []
  }
  return [{ label: 'joining', shown, moved: (before - sumOf(money()[index] ?? [])) / 100 }]
}

/**
 * Checks for single kinds of contest. The test resumes each generator five times: when the contest has
 * opened, before and after entries close, when the results are known, and after the payout.
 */
const KIND_CHECKS: Record<string, (story: Story) => Generator<undefined, Figure[]>> = {
  *squares(story) {
    const shown = followBoard(story)
    yield
    const pushed = { shown: shown().engagement.prize_pool, moved: prizePoolOf(story) }
    yield
    const { detail, board } = boardOf(story)
    const promised = prizePoolOf(story)
    const before = sumOf(story.money().flat())
    yield
    yield
    const { results } = boardOf(story).board
    const { payout_rules = [] } = detail
    const isWon = ({ period }: SquaresPayoutRule) => !!results.get(period)?.winner_player_id
    const paidOut = sumOf([...story.engagement.winnings.values()]) / 100
    const unwonPercent = sumOf(
      payout_rules.filter(rule => !isWon(rule)).map(rule => rule.payout_pct),
    )
    return [
      { label: 'the prize pool by the pushes', ...pushed },
      ...payout_rules.filter(isWon).map(rule => ({
        label: `period ${rule.period}`,
        shown: payoutOf(board, rule),
        moved: Number(results.get(rule.period)?.payout),
      })),
      {
        label: 'the promised prize pool',
        shown: (promised * (100 - unwonPercent)) / 100,
        moved: paidOut,
      },
      {
        label: 'what nobody won',
        shown: (board.pot * unwonPercent) / 100,
        moved: (sumOf(story.money().flat()) - before) / 100 - paidOut,
      },
    ]
  },
  *calcutta(story) {
    const { world, engagement, players } = story
    yield
    const { pot } = grade(world, engagement)
    yield
    const moved = world.ledger.balance(potAccount(engagement)) / 100
    yield
    const winning = players.map(player => shownWinnings(story, player))
    yield
    return [
      { label: 'the pot while bids are open', shown: pot, moved },
      ...players.map((player, index) => ({
        label: `the winnings of ${index}`,
        shown: winning[index],
        moved: paidWinnings(story, player),
      })),
    ]
  },
  *flash(story) {
    const { world, engagement, players, random } = story
    const market = marketOf(engagement)
    yield
    const { outcome_id } = randomItem(market.outcomes, random)
    const { quotes } = quote(market, 5_00)
    const shown = quotes.find(each => each.flash_market_outcome_id === outcome_id)?.estimated_payout
    const [player = ''] = players
    stakeOn(world, engagement, player, { outcome_id, cents: 5_00 })
    const stake = market.stakes.at(-1)
    yield
    yield
    yield
    return stake?.returned ? [{ label: 'the stake', shown, moved: stake.returned / 100 }] : []
  },
}

const sumOf = (amounts: number[]) => amounts.reduce((sum, amount) => sum + amount, 0)

function read({ world, engagement }: Story, viewer?: string): EngagementDetail {
  return asReceived({
    engagement: engagementRecord(world, engagement, viewer),
    detail: engagement.kind.detail(world, engagement, viewer),
  })
}

const prizePoolOf = (story: Story) => Number(read(story).engagement.prize_pool)

function boardOf(story: Story) {
  const contest = read(story) as Board
  const viewing = { canPlay: true, offers: [], underWay: new Set<string>() }
  return { detail: contest.detail, board: buildBoard(contest, viewing) }
}

/**
 * Keeps the contest as an open page does: patched by pushes, and sometimes refetched.
 * Returns a function that reads it.
 */
function followBoard(story: Story): () => Board {
  let shown = read(story) as Board
  const { outbox } = story.world
  outbox.deliver = push => {
    if (!('room' in push)) return
    const frame = typeof push.frame === 'function' ? push.frame() : push.frame
    if (!frame) return
    const update = asReceived<SquaresPush>(frame)
    const isRefetched = endsAuction(update) || mayOweFee(update, shown)
    shown = isRefetched ? (read(story) as Board) : patchContest(shown, update)
  }
  return () => {
    outbox.flush()
    return shown
  }
}

/** Adds up the amounts in the player's latest notification. */
function notifiedAmount({ world }: Story, player: string): number {
  const [latest] = playerById(world, player).notifications.notifications
  const amounts = latest?.body?.match(/[\d,]+\.\d\d/g) ?? []
  return sumOf(amounts.map(amount => Number(amount.replace(',', ''))))
}

/** Returns the amount in the second column of the standings, from the player's own row. */
function shownWinnings({ world, engagement }: Story, viewer: string): number {
  const page = asReceived<StandingsPage>(standingsPage(world, engagement, { viewer, limit: 50 }))
  const { myRow } = formatStandings(page, engagement.market_type, () => ({ name: '' }))
  return Number(String(myRow?.secondary ?? 0).replace(/[^\d.]/g, ''))
}

function paidWinnings({ engagement }: Story, player: string): number {
  const { entry_id = '' } = engagement.entries.get(player) ?? {}
  return (engagement.winnings.get(entry_id) ?? 0) / 100
}

import { formatMoney } from '@quorvex/service/exchange'
import { notify, playerById } from '@quorvex/service/players'
import { onStatusChange } from '@quorvex/service/sports'
import { Refusal, splitCents, type World } from '@quorvex/service/world'
import type { Engagement, Entry, Share } from './engagement'
import { award, potMoney, potOf, refund, takeFee, totalPaid, totalWinnings } from './money'
import { activeEntries } from './records'
import { ranked, visibleStandings } from './standings'

/**
 * Opens a draft for entries, and schedules when they close. Does nothing if the contest is already open:
 * the organiser's app retries if it got no response.
 */
export function activate(world: World, engagement: Engagement) {
  if (engagement.status === 'open') return
  if (engagement.status !== 'draft') throw new Refusal(409, 'This contest has been open already.')
  const tooLate = tooLateReason(world, engagement)
  if (tooLate) throw new Refusal(409, tooLate)
  engagement.status = 'open'
  const { closes_at } = engagement
  if (closes_at !== undefined) world.clock.schedule(closes_at, () => lock(world, engagement))
  updateClosingTime(world, engagement)
  const stopListening = onStatusChange(world, ({ contest_id, status }) => {
    // If the game started early or was called off, entries may have to close sooner.
    updateClosingTime(world, engagement)
    if (!isRunning(engagement)) return stopListening()
    // The end of this game may have decided the contest.
    const isDone = status === 'closed' || status === 'postponed'
    if (isDone && engagement.kind.legsOn?.(engagement, contest_id).length) grade(world, engagement)
  })
}

function isRunning({ status }: Engagement): boolean {
  return status === 'open' || status === 'locked'
}

/** Returns why a draft can't open any more, or undefined if it still can. */
export function tooLateReason(world: World, engagement: Engagement): string | undefined {
  const now = world.clock.now()
  if ((engagement.closes_at ?? Infinity) <= now) {
    return 'Entries would close in the past. Choose a later time.'
  }
  if (latestEntryTimeOf(world, engagement) <= now) {
    return 'Too little of this contest is still to come for anybody to enter it.'
  }
  return undefined
}

/**
 * Closes entries once a new player could no longer play the whole contest. If that time is
 * still to come, schedules the closing.
 */
export function updateClosingTime(world: World, engagement: Engagement) {
  const latestEntryTime = latestEntryTimeOf(world, engagement)
  if (engagement.status !== 'open' || latestEntryTime >= (engagement.closes_at ?? Infinity)) return
  if (latestEntryTime <= world.clock.now()) return lock(world, engagement)
  engagement.closes_at = latestEntryTime
  world.clock.schedule(latestEntryTime, () => lock(world, engagement))
}

function latestEntryTimeOf(world: World, engagement: Engagement): number {
  return engagement.kind.latestEntryTime?.(world, engagement) ?? Infinity
}

/** Closes entries. If only one player has paid by then, the contest is cancelled. */
export function lock(world: World, engagement: Engagement) {
  if (engagement.status !== 'open') return
  recordClosingTime(world, engagement)
  engagement.status = 'locked'
  const { onLock, needsNoJoining } = engagement.kind
  onLock?.(world, engagement)
  // A contest that nobody needs to join continues with a single payer, because others can still buy in, for
  // example by buying a resold square.
  if (!needsNoJoining && engagement.status === 'locked' && hasSinglePayer(engagement))
    cancel(world, engagement)
}

/**
 * Whether only one player has paid. The pot then contains only this player's own
 * money, so there is nothing to win.
 */
export function hasSinglePayer({ entries }: Engagement): boolean {
  return [...entries.values()].filter(entry => totalPaid(entry) > 0).length === 1
}

/** Players see `closes_at`, so it has to be right if entries close earlier than planned. */
function recordClosingTime(world: World, engagement: Engagement) {
  const now = world.clock.now()
  engagement.closes_at = Math.min(engagement.closes_at ?? now, now)
}

/** Settles the contest if everything is decided. If nobody competed, everybody is refunded. */
export function grade(world: World, engagement: Engagement) {
  const { status, kind } = engagement
  if (status === 'draft') throw new Refusal(409, 'Open the contest before you settle it.')
  if (status === 'cancelled') throw new Refusal(409, 'This contest was cancelled.')
  if (!kind.grade) throw new Refusal(409, 'This kind of contest settles by itself.')
  const shares = engagement.settled ? undefined : kind.grade(world, engagement)
  const pot = potOf(world, engagement)
  if (shares && pot > 0 && !isContested(world, engagement, shares)) {
    cancel(world, engagement)
    return { pot: pot / 100, paid: pot / 100, settled: false }
  }
  if (shares) settle(world, engagement, shares)
  const paid = engagement.settled?.paid ?? 0
  return { pot: pot / 100, paid: paid / 100, settled: engagement.status === 'settled' }
}

/** Whether several players paid, somebody played, and somebody has won a share. */
function isContested(world: World, engagement: Engagement, shares: Share[]): boolean {
  return (
    !hasSinglePayer(engagement) &&
    ranked(world, engagement).some(({ hasNotPlayed }) => !hasNotPlayed) &&
    shares.some(({ weight }) => weight > 0)
  )
}

/** Tries to settle the contest at the given time, and then again every `everyMs` until it works. */
export function retryGrading(world: World, engagement: Engagement, at: number, everyMs: number) {
  world.clock.schedule(at, () => {
    if (!isRunning(engagement)) return
    if (!grade(world, engagement).settled) retryGrading(world, engagement, at + everyMs, everyMs)
  })
}

/** Takes the fee, pays the rest of the pot by the shares and ends the contest. */
function settle(world: World, engagement: Engagement, shares: Share[]) {
  const { pot, fee, paid } = potMoney(world, engagement)
  takeFee(world, engagement, fee)
  const parts = splitCents(
    paid,
    shares.map(({ weight }) => weight),
  )
  shares.forEach((share, index) => {
    award(world, engagement, share, parts[index] ?? 0)
  })
  finish(world, engagement, { pot, fee, paid })
}

/**
 * Ends a contest whose pot has been paid out, and notifies the players. `more`
 * adds a sentence for each of them.
 */
export function finish(
  world: World,
  engagement: Engagement,
  money: { pot: number; fee: number; paid: number },
  more: (entry: Entry) => string = () => '',
) {
  recordClosingTime(world, engagement)
  engagement.status = 'settled'
  const standings = ranked(world, engagement)
  engagement.settled = { at: world.clock.now(), standings, ...money }
  const why = engagement.kind.isCutShort?.(engagement) ? 'The game was called off.' : ''
  for (const entry of activeEntries(engagement)) {
    const words = [why, resultText(world, engagement, entry), more(entry)]
    notifyPlayer(world, engagement, entry, 'Results of', words.filter(Boolean).join(' '))
  }
}

/** Returns the sentence about a player's result: "You finished #2 and won $20.00." */
function resultText(world: World, engagement: Engagement, entry: Entry): string {
  const { player_id } = entry
  const own = visibleStandings(world, engagement).filter(row => row.player_id === player_id)
  const won = totalWinnings(engagement, own)
  const place = own[0]?.place
  const amount = formatMoney(won, engagement.market_type)
  const isLoss = engagement.kind.payoutsIncludeStakes && won < totalPaid(entry)
  const parts = [
    place !== undefined && `finished #${place}`,
    won > 0 && (isLoss ? `got ${amount} of your stakes back` : `won ${amount}`),
  ].filter(Boolean)
  return parts.length > 0 ? `You ${parts.join(' and ')}.` : 'The final standings are in.'
}

/** Cancels the contest and refunds everybody. */
export function cancel(world: World, engagement: Engagement) {
  if (engagement.settled) throw new Refusal(409, 'This contest has been paid out.')
  if (engagement.winnings.size > 0) throw new Refusal(409, 'Some have been paid already.')
  const payers = [...engagement.entries.values()].filter(entry => totalPaid(entry) > 0)
  for (const entry of payers) refund(world, engagement, entry)
  recordClosingTime(world, engagement)
  engagement.status = 'cancelled'
  engagement.kind.onCancel?.(world, engagement)
  for (const entry of activeEntries(engagement)) {
    const words = ['This contest was called off.']
    // The refund covers only what the squares cost in the auction. What players paid each other for resold
    // squares isn't returned, so the message mustn't promise it.
    if (entry.resaleProfit)
      words.push('What each square cost at the auction is back with its owner.')
    else if (payers.includes(entry)) words.push('What you paid is back.')
    notifyPlayer(world, engagement, entry, 'Called off:', words.join(' '))
  }
}

/**
 * Notifies a player. The title starts with fixed words, because organisers choose the contest's title
 * and could call it "You won $500".
 */
function notifyPlayer(
  world: World,
  engagement: Engagement,
  { player_id }: Entry,
  ending: 'Results of' | 'Called off:',
  body: string,
) {
  notify(world, playerById(world, player_id), {
    title: `${ending} ${engagement.title}`,
    body,
    category: 'contests.results',
    link: linkTo(engagement),
  })
}

export function linkTo({ engagement_key }: Engagement) {
  return { pathname: '/contests/[engagement_key]', params: { engagement_key } }
}

import { moneyText } from '@quorvex/service/exchange'
import { notify, playerById } from '@quorvex/service/players'
import { onStatusChange } from '@quorvex/service/sports'
import { Refusal, split, type World } from '@quorvex/service/world'
import type { Engagement, Entry, Share } from './engagement'
import { award, paidBy, potMoney, potOf, refund, takeFee, wonBy } from './money'
import { activeEntries } from './records'
import { ranked, shownRanks } from './standings'

/**
 * Opens a draft for entries, which close by themselves when their time has come. An organiser who
 * never got the answer may ask again.
 */
export function activate(world: World, engagement: Engagement) {
  if (engagement.status === 'open') return
  if (engagement.status !== 'draft') throw new Refusal(409, 'This contest has been open already.')
  const tooLate = whyTooLate(world, engagement)
  if (tooLate) throw new Refusal(409, tooLate)
  engagement.status = 'open'
  const { closes_at } = engagement
  if (closes_at !== undefined) world.clock.at(closes_at, () => lock(world, engagement))
  closeInTime(world, engagement)
  const stopListening = onStatusChange(world, ({ contest_id, status }) => {
    // Games begin early, or are called off.
    closeInTime(world, engagement)
    if (!isGoingOn(engagement)) return stopListening()
    // Nobody waits for their prize once the last game has been paid out, or put off.
    const isDone = status === 'closed' || status === 'postponed'
    if (isDone && engagement.kind.legsOn?.(engagement, contest_id).length) grade(world, engagement)
  })
}

function isGoingOn({ status }: Engagement): boolean {
  return status === 'open' || status === 'locked'
}

/** Why a draft can't open any more; nothing while it can. */
export function whyTooLate(world: World, engagement: Engagement): string | undefined {
  const now = world.clock.now()
  if ((engagement.closes_at ?? Infinity) <= now) {
    return 'Entries would close in the past. Choose a later time.'
  }
  if (lastCallOf(world, engagement) <= now) {
    return 'Too little of this contest is still to come for anybody to enter it.'
  }
  return undefined
}

/** Closes entries once too little is left for whoever would join, however long they were to be open. */
export function closeInTime(world: World, engagement: Engagement) {
  const lastCall = lastCallOf(world, engagement)
  if (engagement.status !== 'open' || lastCall >= (engagement.closes_at ?? Infinity)) return
  if (lastCall <= world.clock.now()) return lock(world, engagement)
  engagement.closes_at = lastCall
  world.clock.at(lastCall, () => lock(world, engagement))
}

function lastCallOf(world: World, engagement: Engagement): number {
  return engagement.kind.lastCall?.(world, engagement) ?? Infinity
}

/** Closes entries. What happened before stays as it is. */
export function lock(world: World, engagement: Engagement) {
  if (engagement.status !== 'open') return
  endEntries(world, engagement)
  engagement.status = 'locked'
  const { onLock, joinless } = engagement.kind
  onLock?.(world, engagement)
  // Where players need not join, others may still buy themselves in.
  if (!joinless && engagement.status === 'locked' && isAlone(engagement)) cancel(world, engagement)
}

/** One player's money is all there is to win, so nobody could win anything. */
export function isAlone({ entries }: Engagement): boolean {
  return [...entries.values()].filter(entry => paidBy(entry) > 0).length === 1
}

/** Players see when entries closed, also when that was earlier than planned. */
function endEntries(world: World, engagement: Engagement) {
  const now = world.clock.now()
  engagement.closes_at = Math.min(engagement.closes_at ?? now, now)
}

/** Settles the contest if its kind finds everything decided. Where nobody competed, all is returned. */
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

/** Several came, somebody played, and what was played tells them apart. */
function isContested(world: World, engagement: Engagement, shares: Share[]): boolean {
  return (
    !isAlone(engagement) &&
    ranked(world, engagement).some(({ idle }) => !idle) &&
    shares.some(({ weight }) => weight > 0)
  )
}

/** Settles the contest once it can be, without its organiser: looks at `at`, then again and again. */
export function gradeInTime(world: World, engagement: Engagement, at: number, everyMs: number) {
  world.clock.at(at, () => {
    if (!isGoingOn(engagement)) return
    if (!grade(world, engagement).settled) gradeInTime(world, engagement, at + everyMs, everyMs)
  })
}

/** Pays the whole pot by the shares, less the fee, and ends the contest. */
function settle(world: World, engagement: Engagement, shares: Share[]) {
  const { pot, fee, paid } = potMoney(world, engagement)
  takeFee(world, engagement, fee)
  const parts = split(
    paid,
    shares.map(({ weight }) => weight),
  )
  shares.forEach((share, index) => {
    award(world, engagement, share, parts[index] ?? 0)
  })
  finish(world, engagement, { pot, fee, paid })
}

/** Ends a contest whose pot has been paid out. `more` is told to each beside their own result. */
export function finish(
  world: World,
  engagement: Engagement,
  money: { pot: number; fee: number; paid: number },
  more: (entry: Entry) => string = () => '',
) {
  endEntries(world, engagement)
  engagement.status = 'settled'
  const standings = ranked(world, engagement)
  engagement.settled = { at: world.clock.now(), standings, ...money }
  const why = engagement.kind.isBrokenOff?.(engagement) ? 'The game was called off.' : ''
  for (const entry of activeEntries(engagement)) {
    const words = [why, resultFor(world, engagement, entry), more(entry)]
    tell(world, engagement, entry, 'Results of', words.filter(Boolean).join(' '))
  }
}

/** Where the player finished, and what that paid. */
function resultFor(world: World, engagement: Engagement, entry: Entry): string {
  const { player_id } = entry
  const own = shownRanks(world, engagement).filter(row => row.player_id === player_id)
  const won = wonBy(engagement, own)
  const place = own[0]?.place
  const amount = moneyText(won, engagement.market_type)
  const isLoss = engagement.kind.returnsStakes && won < paidBy(entry)
  const parts = [
    place !== undefined && `finished #${place}`,
    won > 0 && (isLoss ? `got ${amount} of your stakes back` : `won ${amount}`),
  ].filter(Boolean)
  return parts.length > 0 ? `You ${parts.join(' and ')}.` : 'The final standings are in.'
}

/** Calls the contest off: everybody gets everything back. */
export function cancel(world: World, engagement: Engagement) {
  if (engagement.settled) throw new Refusal(409, 'This contest has been paid out.')
  if (engagement.winnings.size > 0) throw new Refusal(409, 'Some have been paid already.')
  const payers = [...engagement.entries.values()].filter(entry => paidBy(entry) > 0)
  for (const entry of payers) refund(world, engagement, entry)
  endEntries(world, engagement)
  engagement.status = 'cancelled'
  engagement.kind.onCancel?.(world, engagement)
  for (const entry of activeEntries(engagement)) {
    const words = ['This contest was called off.']
    // What players paid each other stays where it is.
    if (entry.traded) words.push('What each square cost at the auction is back with its owner.')
    else if (payers.includes(entry)) words.push('What you paid is back.')
    tell(world, engagement, entry, 'Called off:', words.join(' '))
  }
}

/** Begins with words of the exchange: organisers may call a contest anything, also "You won $500". */
function tell(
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

import { UnansweredError, watchSession } from '@quorvex/api'
import { askPlayer } from '@quorvex/frame/askPlayer'
import { KeptBack, UnheardAnswer } from '@quorvex/frame/queries'
import { isOffline } from '@quorvex/platform/network'
import { oneByOne } from '@quorvex/platform/oneByOne'
import { randomId } from '@quorvex/platform/randomId'
import { storage } from '@quorvex/platform/storage'

/** What pays again when it is sent again: what players call it, and where they see whether it went through. */
const PAYMENTS = {
  buy: { noun: 'order', shownIn: 'in your portfolio' },
  sale: { noun: 'sale', shownIn: 'in your portfolio' },
  challenge: { noun: 'challenge', shownIn: 'in your portfolio' },
  parlay: { noun: 'parlay', shownIn: 'in your portfolio' },
  parlayStake: { noun: 'stake', shownIn: 'in your portfolio' },
  wager: { noun: 'wager', shownIn: 'at the contest' },
  contestParlay: { noun: 'parlay', shownIn: 'at the contest' },
  flashStake: { noun: 'stake', shownIn: 'at the contest' },
  bracket: { noun: 'bracket', shownIn: 'at the contest' },
  deposit: { noun: 'deposit', shownIn: 'at your wallet’s activity' },
  withdrawal: { noun: 'withdrawal', shownIn: 'at your wallet’s activity' },
}

export type PaymentKind = keyof typeof PAYMENTS

/** A payment that has no answer. What was paid isn't kept. */
type OpenPayment = { id: string; kind: PaymentKind; playerId: string | undefined; at: number }

/**
 * Who pressed. What they asked for may have to wait, for an answer or for where the device is: once they have gone it
 * doesn't leave any more, be it that another player is here by then.
 */
export type Sender = {
  playerId: string | undefined
  leave: <Answer>(send: () => Promise<Answer>) => Promise<Answer>
}

/** Made as they press. */
export function senderOf(playerId: string | undefined): Sender {
  const isHere = watchSession()
  return {
    playerId,
    leave: async send => {
      if (!isHere()) throw new KeptBack()
      return send()
    },
  }
}

/** Those that wait for their answer here: nobody is asked about them yet. */
const underWay = new Set<string>()

/** How an earlier one ended has long been shown by then. */
const OPEN_FOR_MS = 3_600_000

/**
 * Sends what pays again when it is repeated. While an earlier one of its kind has no answer, the player is asked
 * first. Only its own answer says how it ended. What must be known before it can leave is found in `prepare`: whoever
 * closes the app meanwhile has sent nothing.
 */
export async function sendPayment<Answer, Known>(
  kind: PaymentKind,
  sender: Sender,
  send: (known: Known | undefined) => Promise<Answer>,
  prepare?: () => Promise<Known | undefined>,
): Promise<Answer> {
  const { noun, shownIn } = PAYMENTS[kind]
  const { playerId } = sender
  const open = (await openPayments()).filter(
    each => each.kind === kind && each.playerId === playerId && !underWay.has(each.id),
  )
  if (open.length > 0) {
    const isWanted = await askPlayer({
      title: `Your last ${noun} got no answer.`,
      message: `It may have gone through: look ${shownIn} first.`,
      confirmLabel: 'Send this one too',
      cancelLabel: 'Don’t send',
    })
    if (!isWanted) throw new KeptBack()
  }
  const known = await prepare?.()

  const own = { id: randomId(), kind, playerId, at: Date.now() }
  underWay.add(own.id)
  await changeOpen(all => [...all, own])
  try {
    const answer = await hear(sender, () => send(known), shownIn)
    // Whoever has sent it has answered for the earlier ones, too.
    await close([...open, own])
    return answer
  } catch (failure) {
    if (!(failure instanceof UnheardAnswer)) await close([own])
    throw failure
  } finally {
    underWay.delete(own.id)
  }
}

/** Sends a write once. Without an answer nobody knows how it ended: the player hears where to look. */
export async function hear<Answer>(
  sender: Sender,
  send: () => Promise<Answer>,
  shownIn: string,
): Promise<Answer> {
  const wasOffline = isOffline()
  try {
    return await sender.leave(send)
  } catch (failure) {
    if (!(failure instanceof UnansweredError)) throw failure
    if ((await wasOffline) && (await isOffline())) throw new Error(OFFLINE)
    throw new UnheardAnswer(`No answer yet. Look ${shownIn} before you try again.`)
  }
}

const OFFLINE = 'You’re offline, so nothing was sent. Try again once you’re connected.'

const KEY = 'openWrites'

/** Of all players on this device, and in all tabs. */
async function openPayments(): Promise<OpenPayment[]> {
  try {
    const kept: unknown = JSON.parse((await storage.get(KEY)) ?? '[]')
    if (!Array.isArray(kept)) return []
    return kept.filter(({ at }: OpenPayment) => Date.now() - at < OPEN_FOR_MS)
  } catch {
    // What can't be read any more tells nothing.
    return []
  }
}

function close(ended: OpenPayment[]) {
  return changeOpen(open => open.filter(({ id }) => !ended.some(each => each.id === id)))
}

function changeOpen(change: (open: OpenPayment[]) => OpenPayment[]): Promise<void> {
  return oneByOne(KEY, async () => storage.set(KEY, JSON.stringify(change(await openPayments()))))
}

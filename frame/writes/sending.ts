import { UnansweredError, watchSession } from '@quorvex/api'
import { askPlayer } from '@quorvex/frame/askPlayer'
import { KeptBack, UnheardAnswer } from '@quorvex/frame/queries'
import { isOffline } from '@quorvex/platform/network'
import { oneByOne } from '@quorvex/platform/oneByOne'
import { randomId } from '@quorvex/platform/randomId'
import { storage } from '@quorvex/platform/storage'

/**
 * Payments, which would be made twice if they were sent twice: what players call them, and where they
 * can see whether one went through.
 */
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

/** A payment without a response. Its amount isn't stored. */
type OpenPayment = { id: string; kind: PaymentKind; playerId: string | undefined; at: number }

/**
 * The player who pressed. Their request may first have to wait, for an earlier request or for the device's
 * location. If they have signed out by then, it is no longer sent, even if another player has signed in.
 */
export type Sender = {
  playerId: string | undefined
  leave: <Answer>(send: () => Promise<Answer>) => Promise<Answer>
}

/** Must be called at the moment of the press. */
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

/** Payments still waiting for their response in this process. They aren't reported as unanswered yet. */
const underWay = new Set<string>()

/** After an hour, the player can see whether an unanswered payment went through, so nobody asks about it. */
const OPEN_FOR_MS = 3_600_000

/**
 * Sends a payment. If an earlier payment of the same kind has no response, the player is asked
 * for confirmation first. Whatever has to be known before sending, such as the location, is
 * determined in `prepare`. If the player closes the app during that time, nothing was sent, and
 * the payment isn't noted as unanswered.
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
    // By sending this payment, the player has also decided about the earlier ones without a response.
    await close([...open, own])
    return answer
  } catch (failure) {
    if (!(failure instanceof UnheardAnswer)) await close([own])
    throw failure
  } finally {
    underWay.delete(own.id)
  }
}

/**
 * Sends a write once. Without a response, nobody knows whether it went through, so the
 * error tells the player where to look.
 */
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

/** Reads the unanswered payments of every player on this device. All browser tabs share them. */
async function openPayments(): Promise<OpenPayment[]> {
  try {
    const kept: unknown = JSON.parse((await storage.get(KEY)) ?? '[]')
    if (!Array.isArray(kept)) return []
    return kept.filter(({ at }: OpenPayment) => Date.now() - at < OPEN_FOR_MS)
  } catch {
    // Ignore corrupt storage: the payments listed there can't be recovered.
    return []
  }
}

function close(ended: OpenPayment[]) {
  return changeOpen(open => open.filter(({ id }) => !ended.some(each => each.id === id)))
}

function changeOpen(change: (open: OpenPayment[]) => OpenPayment[]): Promise<void> {
  return oneByOne(KEY, async () => storage.set(KEY, JSON.stringify(change(await openPayments()))))
}

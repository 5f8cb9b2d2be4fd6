import { createSessionCheck, UnansweredError } from '@quorvex/api'
import { askPlayer } from '@quorvex/frame/askPlayer'
import { NotSentError, UnknownResultError } from '@quorvex/frame/queries'
import { isOffline } from '@quorvex/platform/network'
import { randomId } from '@quorvex/platform/randomId'
import { storage } from '@quorvex/platform/storage'
import { withLock } from '@quorvex/platform/withLock'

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
type UnansweredPayment = { id: string; kind: PaymentKind; playerId: string | undefined; at: number }

/**
 * The player who pressed. Their request may first have to wait, for an earlier request or for the device's
 * location. If they have signed out by then, it is no longer sent, even if another player has signed in.
 */
export type Sender = {
  playerId: string | undefined
  sendIfSignedIn: <Result>(send: () => Promise<Result>) => Promise<Result>
}

/** Must be called at the moment of the press. */
export function createSender(playerId: string | undefined): Sender {
  const isStillSignedIn = createSessionCheck()
  return {
    playerId,
    sendIfSignedIn: async send => {
      if (!isStillSignedIn()) throw new NotSentError()
      return send()
    },
  }
}

/** Payments still waiting for their response in this process. They aren't reported as unanswered yet. */
const pendingPayments = new Set<string>()

/** After an hour, the player can see whether an unanswered payment went through, so nobody asks about it. */
const UNANSWERED_FOR_MS = 3_600_000

/**
 * Sends a payment. If an earlier payment of the same kind has no response, the player is asked
 * for confirmation first. Whatever has to be known before sending, such as the location, is
 * determined in `prepare`. If the player closes the app during that time, nothing was sent, and
 * the payment isn't noted as unanswered.
 */
export async function sendPayment<Result, Prepared>(
  kind: PaymentKind,
  sender: Sender,
  send: (prepared: Prepared | undefined) => Promise<Result>,
  prepare?: () => Promise<Prepared | undefined>,
): Promise<Result> {
  const { noun, shownIn } = PAYMENTS[kind]
  const { playerId } = sender
  const unanswered = (await readUnansweredPayments()).filter(
    each => each.kind === kind && each.playerId === playerId && !pendingPayments.has(each.id),
  )
  if (unanswered.length > 0) {
    const isConfirmed = await askPlayer({
      title: `Your last ${noun} got no answer.`,
      message: `It may have gone through: look ${shownIn} first.`,
      confirmLabel: 'Send this one too',
      cancelLabel: 'Don’t send',
    })
    if (!isConfirmed) throw new NotSentError()
  }
  const prepared = await prepare?.()

  const payment = { id: randomId(), kind, playerId, at: Date.now() }
  pendingPayments.add(payment.id)
  await updateUnanswered(all => [...all, payment])
  try {
    const result = await sendOnce(sender, () => send(prepared), shownIn)
    // By sending this payment, the player has also decided about the earlier ones without a response.
    await removeUnanswered([...unanswered, payment])
    return result
  } catch (failure) {
    if (!(failure instanceof UnknownResultError)) await removeUnanswered([payment])
    throw failure
  } finally {
    pendingPayments.delete(payment.id)
  }
}

/**
 * Sends a write once. Without a response, nobody knows whether it went through, so the
 * error tells the player where to look.
 */
export async function sendOnce<Result>(
  sender: Sender,
  send: () => Promise<Result>,
  shownIn: string,
): Promise<Result> {
  const wasOffline = isOffline()
  try {
    return await sender.sendIfSignedIn(send)
  } catch (failure) {
    if (!(failure instanceof UnansweredError)) throw failure
    if ((await wasOffline) && (await isOffline())) throw new Error(OFFLINE)
    throw new UnknownResultError(`No answer yet. Look ${shownIn} before you try again.`)
  }
}

const OFFLINE = 'You’re offline, so nothing was sent. Try again once you’re connected.'

const STORAGE_KEY = 'openWrites'

/** Reads the unanswered payments of every player on this device. All browser tabs share them. */
async function readUnansweredPayments(): Promise<UnansweredPayment[]> {
  try {
    const stored: unknown = JSON.parse((await storage.get(STORAGE_KEY)) ?? '[]')
    if (!Array.isArray(stored)) return []
    return stored.filter(({ at }: UnansweredPayment) => Date.now() - at < UNANSWERED_FOR_MS)
  } catch {
    // Ignore corrupt storage: the payments listed there can't be recovered.
    return []
  }
}

function removeUnanswered(payments: UnansweredPayment[]) {
  return updateUnanswered(unanswered =>
    unanswered.filter(({ id }) => !payments.some(each => each.id === id)),
  )
}

function updateUnanswered(
  change: (unanswered: UnansweredPayment[]) => UnansweredPayment[],
): Promise<void> {
  return withLock(STORAGE_KEY, async () =>
    storage.set(STORAGE_KEY, JSON.stringify(change(await readUnansweredPayments()))),
  )
}

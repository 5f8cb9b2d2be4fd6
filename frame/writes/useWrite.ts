import { watchSession } from '@quorvex/api'
import type { Change } from '@quorvex/frame/freshness'
import {
  hashKey,
  type MutationFunction,
  type MutationFunctionContext,
  type UseMutateFunction,
  type UseMutationOptions,
  useMutation,
} from '@tanstack/react-query'
import { useRef } from 'react'
import { hear } from './sending'

type WriteOptions<Answer, Request, Context> = Omit<
  UseMutationOptions<Answer, Error, Request, Context>,
  'mutationFn'
> & {
  mutationFn: MutationFunction<Answer, Request>
  /**
   * What a press is about, where one list sends for all its rows: only a second press about the same
   * is dropped.
   */
  itemOf?: (request: Request) => unknown
  /** Where players see whether it went through, if not where all that changes the same is shown. */
  shownIn?: string
  /** For what players press as fast as fingers go, such as likes and switches: each press is sent. */
  repeats?: boolean
}

/** Where players see whether a change was made. */
const PLACES: Record<Change, string> = {
  order: 'in your portfolio',
  parlay: 'in your portfolio',
  challenge: 'in your portfolio',
  contest: 'at the contest',
  transfer: 'at your wallet’s activity',
  paymentMethod: 'at your payment methods',
  paymentLimit: 'at this payment method',
  address: 'at your addresses',
  identity: 'at your account',
  profile: 'at your profile',
  reward: 'at your balance',
  setting: 'at your settings',
  preference: 'at your settings',
  inbox: 'in your inbox',
  follow: 'at this player',
  block: 'at this player',
  group: 'at the group',
  farewell: 'at your groups',
  groupContest: 'at the group',
  sharing: 'at this setting',
  hiding: 'at this setting',
  comment: 'at the comments',
  reaction: 'at the comments',
  post: 'at the latest posts',
  markets: 'at the game',
}

/** Of each write under way, whether whoever sent it is still signed in. */
const sessions = new WeakMap<MutationFunctionContext, () => boolean>()

/**
 * Every write of the app. One press is one write: the next is dropped until this one is answered,
 * from the very press on and not only from the next drawing, which disables the button.
 *
 * Callbacks given to `mutate` run only while the component that sent is on the screen. So they are
 * for what that component does next; what must happen whatever becomes of it stands in the options. Of these
 * only `onSettled` runs once the player who pressed has gone: the next one's records are here by then.
 */
export function useWrite<Answer, Request = void, Context = unknown>({
  itemOf,
  shownIn,
  repeats = false,
  mutationFn: send,
  ...options
}: WriteOptions<Answer, Request, Context>) {
  const { onSuccess, onError, meta } = options
  const place = shownIn ?? (meta?.changes && PLACES[meta.changes])
  const isOthers = (context: MutationFunctionContext) =>
    !meta?.endsSession && sessions.get(context)?.() === false
  const write = useMutation({
    ...options,
    onSuccess: (...end) => (isOthers(end[3]) ? undefined : onSuccess?.(...end)),
    onError: (...end) => (isOthers(end[3]) ? undefined : onError?.(...end)),
    mutationFn: (request, context) => {
      sessions.set(context, watchSession())
      // Without a place it changes nothing that lasts, such as a code that is sent again.
      return place ? hear(() => send(request, context), place) : send(request, context)
    },
  })
  const underWay = useRef(new Set<string>())
  if (repeats) return write

  const mutate: UseMutateFunction<Answer, Error, Request, Context> = (...[request, after]) => {
    const item = hashKey([itemOf?.(request as Request)])
    if (underWay.current.has(item)) return
    underWay.current.add(item)
    // The next press is made on what the answer changed.
    const end = () => requestAnimationFrame(() => underWay.current.delete(item))
    write.mutateAsync(request as Request, after).then(end, end)
  }
  return { ...write, mutate }
}

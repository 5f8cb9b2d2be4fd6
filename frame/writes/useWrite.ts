import { watchSession } from '@quorvex/api'
import type { Change } from '@quorvex/frame/freshness'
import { watchPlace } from '@quorvex/frame/place'
import { isOthers, isUnheard, tellFailure, untellFailure } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { announce } from '@quorvex/platform/announce'
import { oneByOne } from '@quorvex/platform/oneByOne'
import { pause } from '@quorvex/platform/pause'
import { toast } from '@quorvex/ui'
import {
  hashKey,
  type MutationKey,
  type UseMutationOptions,
  useMutation,
} from '@tanstack/react-query'
import { useId, useLayoutEffect, useRef } from 'react'
import { hear, type Sender, senderOf } from './sending'
import { useUnderWay } from './unanswered'

type WriteOptions<Answer, Request, Context> = Omit<
  UseMutationOptions<Answer, Error, Request, Context>,
  'mutationFn' | 'mutationKey' | 'scope'
> & {
  /** What waits for anything before it sends does that with the `sender`. */
  mutationFn: (request: Request, sender: Sender) => Promise<Answer>
  /**
   * What a press is about, if another may follow about the same: a setting, a member of a group. The next then waits
   * for the one before. Presses about anything else never wait.
   */
  itemOf?: (request: Request) => unknown
  /** Names what another page may show, too, or this one when it is opened again: it is under way there as well. */
  mutationKey?: MutationKey
  /** Where players see whether it went through, if not where all that changes the same is shown. */
  shownIn?: string
  /**
   * What pays is never kept to be sent later. "once": until it is answered no other press counts, and its control
   * shows that it waits. "each": every press pays, at once.
   */
  pays?: 'once' | 'each'
}

/** What follows the answer to one press, for the player who pressed. */
type After<Answer, Request> = {
  /**
   * Where success leads: a sheet closes, a page opens. Only where the player still is: on the page that was
   * pressed, in the sheet that hasn't been closed since.
   */
  onSuccess?: (answer: Answer, request: Request) => void
  /** Likewise. Elsewhere a toast tells what a form would have shown. */
  onError?: (failure: Error, request: Request) => void
  /** What was sent leaves the form, wherever the player is by then. */
  onTaken?: (answer: Answer) => void
  /** However it ended, and wherever the player is. */
  onSettled?: (failure?: Error) => void
}

/** Where players see whether a change was made. */
const PLACES: Record<Change, string> = {
  order: 'in your portfolio',
  parlay: 'in your portfolio',
  challenge: 'in your portfolio',
  contest: 'at the contest',
  anonymity: 'at this setting',
  transfer: 'at your wallet’s activity',
  paymentMethod: 'at your payment methods',
  paymentLimit: 'at your payment methods',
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

/** What a refusal changes is drawn by then: it may take the form away that would tell it. */
const DRAWN_MS = 50

/** By their names and what they were about: how the latest writes have failed, also on a page that has been left. */
const failures = new Map<string, Error>()

/**
 * Every write of the app. One press is one write: a second tap of the very same is dropped until the first is
 * answered. Another choice about the same leaves once the one before it is answered, so the last one stands.
 *
 * Callbacks given to `mutate` follow one press. What must happen whatever becomes of it stands in the options.
 * Of these only `onSettled` runs once the player who pressed has gone: the next one's records are here by then.
 */
export function useWrite<Answer, Request = void, Context = unknown>({
  itemOf,
  shownIn,
  pays,
  mutationFn: send,
  ...options
}: WriteOptions<Answer, Request, Context>) {
  const { onSuccess, onError, meta } = options
  const place = shownIn ?? (meta?.changes && PLACES[meta.changes])
  const { playerId } = useApi()
  const unnamed = [useId()]
  const name = options.mutationKey ?? unnamed
  const underWay = useUnderWay<Request>(name)
  const noteEnd = (request: Request, failure?: Error) => {
    // Where every press pays, one that went through says nothing of one that didn't.
    if (pays === 'each') return
    const same = hashKey([name, itemOf?.(request)])
    untellFailure(failures.get(same))
    if (failure) failures.set(same, failure)
    else failures.delete(same)
  }
  const write = useMutation({
    ...options,
    onSuccess: (...end) => {
      if (isOthers(end[3])) return
      noteEnd(end[1])
      return onSuccess?.(...end)
    },
    onError: (...end) => {
      if (isOthers(end[3])) return
      noteEnd(end[1], end[0])
      return onError?.(...end)
    },
    mutationFn: request => {
      const sender = senderOf(playerId)
      const leave = () => {
        const sendNow = () => send(request, sender)
        // Without a place it changes nothing that lasts, such as a code that is sent again.
        return place ? hear(sender, sendNow, place) : sender.leave(sendNow)
      }
      if (pays || !itemOf) return leave()
      return oneByOne(hashKey([meta?.changes, itemOf(request)]), leave)
    },
  })

  const isShown = useIsShown()
  /** By what they are about: the latest presses without an answer. */
  const latest = useRef(new Map<string, { asked: string }>())
  const mutate = (request: Request, after: After<Answer, Request> = {}) => {
    const item = hashKey([itemOf ? itemOf(request) : !pays && request])
    const press = { asked: hashKey([request]) }
    const before = latest.current.get(item)
    if (before && (pays ? pays === 'once' : before.asked === press.asked)) return
    latest.current.set(item, press)

    const isSamePlayer = watchSession()
    const isOwn = () => meta?.endsSession || isSamePlayer()
    let isThere = () => true
    // Whatever this press itself closes has begun to close by then.
    requestAnimationFrame(() => {
      isThere = watchPlace()
    })
    const isHere = () => isShown.current && isThere()
    void write
      .mutateAsync(request)
      .then(
        answer => {
          if (!isOwn()) return
          after.onTaken?.(answer)
          const isSeen = isHere()
          if (isSeen) after.onSuccess?.(answer, request)
          if (meta?.successElsewhere) (isSeen ? announce : toast.success)(meta.successElsewhere)
          after.onSettled?.()
        },
        async failure => {
          await pause(DRAWN_MS)
          if (!isOwn()) return
          if (isHere()) after.onError?.(failure, request)
          else if (isShownByForm(failure)) tellFailure(failure, request, meta)
          after.onSettled?.(failure)
        },
      )
      .finally(() =>
        // The next press is made on what the answer changed.
        requestAnimationFrame(() => {
          if (latest.current.get(item) === press) latest.current.delete(item)
        }),
      )
  }
  const isShownByForm = (failure: Error) =>
    meta?.silent === 'here' || (meta?.showsRefusal && !isUnheard(failure))
  return {
    ...write,
    mutate,
    isPending: write.isPending || underWay.length > 0,
    /** What the player has just chosen, until the answer shows. */
    chosen: write.isPending ? write.variables : underWay.at(-1),
  }
}

/** What `useWrite` gives. */
export type Write<Answer, Request = void> = ReturnType<typeof useWrite<Answer, Request>>

/** Neither gone nor on a tab that another one covers. */
function useIsShown() {
  const isShown = useRef(false)
  useLayoutEffect(() => {
    isShown.current = true
    return () => {
      isShown.current = false
    }
  }, [])
  return isShown
}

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
  /**
   * If it has to wait for something before it sends, it sends through `sender`, which checks
   * that the player is still signed in.
   */
  mutationFn: (request: Request, sender: Sender) => Promise<Answer>
  /**
   * What a press changes, such as one setting or one member of a group. The next press for the same item
   * waits until the one before has ended. Presses for other items never wait.
   */
  itemOf?: (request: Request) => unknown
  /** Lets other pages, and this page when it is opened again, show the write as pending too. */
  mutationKey?: MutationKey
  /** Where players can check whether the write went through. The default depends on what it changes. */
  shownIn?: string
  /**
   * For payments, which are never queued. "once": further presses are ignored until the response arrives, and
   * the button shows that it is waiting. "each": every press is a payment of its own and is sent at once.
   */
  pays?: 'once' | 'each'
}

/** Callbacks for one press. They run only while the player who pressed is signed in. */
type After<Answer, Request> = {
  /**
   * Runs after success, for example to close a sheet or open a page. Only if the player is still on the same
   * page and hasn't closed the sheet since.
   */
  onSuccess?: (answer: Answer, request: Request) => void
  /**
   * Runs after a failure, under the same condition. Otherwise a toast shows the
   * error that the form would have shown.
   */
  onError?: (failure: Error, request: Request) => void
  /** Runs after success wherever the player is by then, for example to clear the form's fields. */
  onTaken?: (answer: Answer) => void
  /** Runs after success or failure, wherever the player is by then. */
  onSettled?: (failure?: Error) => void
}

/** Where players can check whether a change was made. Completes the sentence "No answer yet. Look …". */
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

/** Time for React to render what a refusal changes. It may remove the form that would show the error. */
const DRAWN_MS = 50

/**
 * For each mutation key and item, the error of the latest write. Kept outside the component, so that it
 * survives when the player leaves the page.
 */
const failures = new Map<string, Error>()

/**
 * Sends a change that the player makes. Every press is one request, except that a repeated press for the same
 * request is ignored until the first has its response. If the player presses something else for the same
 * item, that request is sent after the first has its response, so the last choice wins.
 *
 * Callbacks passed to `mutate` belong to that one press. Callbacks in the options run after every
 * press, but if the player has signed out meanwhile, only `onSettled` runs: the cache may hold
 * the next player's records by then.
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
    // Every press is a payment of its own, so the success of one says nothing about an earlier failure.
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
        // Without such a place, the write changes nothing that lasts. It resends a code, for example.
        return place ? hear(sender, sendNow, place) : sender.leave(sendNow)
      }
      if (pays || !itemOf) return leave()
      return oneByOne(hashKey([meta?.changes, itemOf(request)]), leave)
    },
  })

  const isShown = useIsShown()
  /** For each item, the latest press without a response. */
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
    // Wait a frame, because the press itself may close a sheet.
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
        // Ignore repeated presses until the next frame, which shows what the response has changed.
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
    /** The pending request, so that the page can show the player's choice before the response arrives. */
    chosen: write.isPending ? write.variables : underWay.at(-1),
  }
}

/** The return type of `useWrite`. */
export type Write<Answer, Request = void> = ReturnType<typeof useWrite<Answer, Request>>

/** Whether the component is mounted and not on a tab that another one covers. */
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

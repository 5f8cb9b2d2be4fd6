import { createSessionCheck } from '@quorvex/api'
import type { Change } from '@quorvex/frame/freshness'
import { createPageCheck } from '@quorvex/frame/pageCheck'
import {
  closeErrorToast,
  hasUnknownResult,
  isFromOtherSession,
  showWriteError,
} from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { announce } from '@quorvex/platform/announce'
import { pause } from '@quorvex/platform/pause'
import { withLock } from '@quorvex/platform/withLock'
import { toast } from '@quorvex/ui'
import {
  hashKey,
  type MutationKey,
  type UseMutationOptions,
  useMutation,
} from '@tanstack/react-query'
import { useId, useLayoutEffect, useRef } from 'react'
import { usePendingRequests } from './pendingWrites'
import { createSender, type Sender, sendOnce } from './sending'

type WriteOptions<Result, Request, Context> = Omit<
  UseMutationOptions<Result, Error, Request, Context>,
  'mutationFn' | 'mutationKey' | 'scope'
> & {
  /**
   * Sends the request. If it first has to wait for something, such as the location, it must send through
   * `sender`, which checks that the player is still signed in.
   */
  mutationFn: (request: Request, sender: Sender) => Promise<Result>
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
  paymentMode?: 'once' | 'each'
}

/** Callbacks for one press. They run only while the player who pressed is signed in. */
type PressCallbacks<Result, Request> = {
  /**
   * Runs after success, for example to close a sheet or open a page. Only if the player is still on the same
   * page and hasn't closed the sheet since.
   */
  onSuccess?: (result: Result, request: Request) => void
  /**
   * Runs after a failure, if the player is still on the same page and hasn't closed the sheet since.
   * Otherwise a toast shows the error that the form would have shown.
   */
  onError?: (failure: Error, request: Request) => void
  /** Runs after success wherever the player is by then, for example to clear the form's fields. */
  onSuccessAnywhere?: (result: Result) => void
  /** Runs after success or failure, wherever the player is by then. */
  onSettled?: (failure?: Error) => void
}

/** Where players can check whether a change was made. Completes the sentence "No answer yet. Look …". */
const PLACES_TO_CHECK: Record<Change, string> = {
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
  groupExit: 'at your groups',
  groupContest: 'at the group',
  sharing: 'at this setting',
  hiddenOrders: 'at this setting',
  comment: 'at the comments',
  reaction: 'at the comments',
  post: 'at the latest posts',
  markets: 'at the game',
}

/** Time for React to render what a refusal changes. It may remove the form that would show the error. */
const RENDER_MS = 50

/**
 * For each mutation key and item, the error of the latest write. Kept outside the component, so that it
 * survives when the player leaves the page.
 */
const latestErrors = new Map<string, Error>()

/**
 * Sends a change that the player makes. Every press is one request, except that a repeated press for the same
 * request is ignored until the first has its response. If the player presses something else for the same
 * item, that request is sent after the first has its response, so the last choice wins.
 *
 * Callbacks passed to `mutate` belong to that one press. Callbacks in the options run after every
 * press, but if the player has signed out meanwhile, only `onSettled` runs: the cache may hold
 * the next player's records by then.
 */
export function useWrite<Result, Request = void, Context = unknown>({
  itemOf,
  shownIn,
  paymentMode,
  mutationFn: send,
  ...options
}: WriteOptions<Result, Request, Context>) {
  const { onSuccess, onError, meta } = options
  const placeToCheck = shownIn ?? (meta?.changes && PLACES_TO_CHECK[meta.changes])
  const { playerId } = useApi()
  const ownKey = [useId()]
  const key = options.mutationKey ?? ownKey
  const pendingRequests = usePendingRequests<Request>(key)
  const updateErrorToast = (request: Request, failure?: Error) => {
    // Every press is a payment of its own, so the success of one says nothing about an earlier failure.
    if (paymentMode === 'each') return
    const failureKey = hashKey([key, itemOf?.(request)])
    closeErrorToast(latestErrors.get(failureKey))
    if (failure) latestErrors.set(failureKey, failure)
    else latestErrors.delete(failureKey)
  }
  const write = useMutation({
    ...options,
    onSuccess: (...args) => {
      if (isFromOtherSession(args[3])) return
      updateErrorToast(args[1])
      return onSuccess?.(...args)
    },
    onError: (...args) => {
      if (isFromOtherSession(args[3])) return
      updateErrorToast(args[1], args[0])
      return onError?.(...args)
    },
    mutationFn: request => {
      const sender = createSender(playerId)
      const sendAsPlayer = () => {
        const sendNow = () => send(request, sender)
        // Some writes change nothing that players could look up later, such as a request to resend a code.
        // Their errors don't say where to check.
        return placeToCheck
          ? sendOnce(sender, sendNow, placeToCheck)
          : sender.sendIfSignedIn(sendNow)
      }
      if (paymentMode || !itemOf) return sendAsPlayer()
      return withLock(hashKey([meta?.changes, itemOf(request)]), sendAsPlayer)
    },
  })

  const isVisible = useIsVisible()
  /** For each item, the latest press without a response. */
  const latestPresses = useRef(new Map<string, { requestKey: string }>())
  const mutate = (request: Request, callbacks: PressCallbacks<Result, Request> = {}) => {
    const item = hashKey([itemOf ? itemOf(request) : !paymentMode && request])
    const press = { requestKey: hashKey([request]) }
    const previous = latestPresses.current.get(item)
    if (
      previous &&
      (paymentMode ? paymentMode === 'once' : previous.requestKey === press.requestKey)
    )
      return
    latestPresses.current.set(item, press)

    const isSamePlayer = createSessionCheck()
    const isSameSession = () => meta?.endsSession || isSamePlayer()
    let isSamePage = () => true
    // Wait a frame, because the press itself may close a sheet.
    requestAnimationFrame(() => {
      isSamePage = createPageCheck()
    })
    const isStillOnPage = () => isVisible.current && isSamePage()
    void write
      .mutateAsync(request)
      .then(
        result => {
          if (!isSameSession()) return
          callbacks.onSuccessAnywhere?.(result)
          const wasOnPage = isStillOnPage()
          if (wasOnPage) callbacks.onSuccess?.(result, request)
          if (meta?.successElsewhere) (wasOnPage ? announce : toast.success)(meta.successElsewhere)
          callbacks.onSettled?.()
        },
        async failure => {
          await pause(RENDER_MS)
          if (!isSameSession()) return
          if (isStillOnPage()) callbacks.onError?.(failure, request)
          else if (isShownByForm(failure)) showWriteError(failure, request, meta)
          callbacks.onSettled?.(failure)
        },
      )
      .finally(() =>
        // Ignore repeated presses until the next frame, which shows what the response has changed.
        requestAnimationFrame(() => {
          if (latestPresses.current.get(item) === press) latestPresses.current.delete(item)
        }),
      )
  }
  const isShownByForm = (failure: Error) =>
    meta?.silent === 'here' || (meta?.showsRefusal && !hasUnknownResult(failure))
  return {
    ...write,
    mutate,
    isPending: write.isPending || pendingRequests.length > 0,
    /** The pending request, so that the page can show the player's choice before the response arrives. */
    chosen: write.isPending ? write.variables : pendingRequests.at(-1),
  }
}

/** The return type of `useWrite`. */
export type Write<Result, Request = void> = ReturnType<typeof useWrite<Result, Request>>

/** Whether the component is mounted and not on a tab that another one covers. */
function useIsVisible() {
  const isVisible = useRef(false)
  useLayoutEffect(() => {
    isVisible.current = true
    return () => {
      isVisible.current = false
    }
  }, [])
  return isVisible
}

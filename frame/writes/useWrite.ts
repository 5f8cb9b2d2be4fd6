import { watchSession } from '@quorvex/api'
import {
  hashKey,
  type MutationFunction,
  type MutationFunctionContext,
  type UseMutateFunction,
  type UseMutationOptions,
  useMutation,
} from '@tanstack/react-query'
import { useRef } from 'react'
import { mayBeDone, UnheardAnswer } from './outcomes'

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
  /** What a lost answer means to the player, for a write that no record tells of. */
  unheard?: string
  /** For what players press as fast as fingers go, such as likes and switches: each press is sent. */
  repeats?: boolean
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
  unheard,
  repeats = false,
  mutationFn: send,
  ...options
}: WriteOptions<Answer, Request, Context>) {
  const { onSuccess, onError, meta } = options
  const isOthers = (context: MutationFunctionContext) =>
    !meta?.endsSession && sessions.get(context)?.() === false
  const write = useMutation({
    ...options,
    onSuccess: (...end) => (isOthers(end[3]) ? undefined : onSuccess?.(...end)),
    onError: (...end) => (isOthers(end[3]) ? undefined : onError?.(...end)),
    mutationFn: async (request, context) => {
      sessions.set(context, watchSession())
      try {
        return await send(request, context)
      } catch (failure) {
        if (!unheard || !mayBeDone(failure)) throw failure
        throw new UnheardAnswer(unheard)
      }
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

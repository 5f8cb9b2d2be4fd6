import {
  hashKey,
  type MutationFunction,
  type UseMutateFunction,
  type UseMutationOptions,
  useMutation,
} from '@tanstack/react-query'
import { useRef } from 'react'
import { mayBeDone } from './fate'
import { UnheardAnswer } from './outcomes'

/** Who asks for the same once more so soon has tapped twice, and not read the answer yet. */
const SECOND_TAP_MS = 150

/** The app's latest press that was sent. Whoever has pressed something else since means the next one. */
let latestPress: object | undefined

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

/**
 * Every write of the app. One press is one write: the next is dropped until this one is answered,
 * from the very press on and not only from the next drawing, which disables the button.
 *
 * Callbacks given to `mutate` run only while the component that sent is on the screen. So they are
 * for what that component does next; what must happen whatever becomes of it stands in the options.
 */
export function useWrite<Answer, Request = void, Context = unknown>({
  itemOf,
  unheard,
  repeats = false,
  mutationFn: send,
  ...options
}: WriteOptions<Answer, Request, Context>) {
  const write = useMutation({
    ...options,
    mutationFn: async (request, context) => {
      try {
        return await send(request, context)
      } catch (failure) {
        if (!unheard || !mayBeDone(failure)) throw failure
        throw new UnheardAnswer(unheard)
      }
    },
  })
  const underWay = useRef(new Set<string>())
  const justDone = useRef(new Map<string, { wanted: string; press: object }>())
  if (repeats) return write

  const mutate: UseMutateFunction<Answer, Error, Request, Context> = (...[request, after]) => {
    const item = hashKey([itemOf?.(request as Request)])
    const wanted = hashKey([request])
    const done = justDone.current.get(item)
    const isSecondTap = done?.wanted === wanted && done.press === latestPress
    if (underWay.current.has(item) || isSecondTap) return
    const press = {}
    latestPress = press
    underWay.current.add(item)
    write
      .mutateAsync(request as Request, after)
      .then(
        () => {
          justDone.current.set(item, { wanted, press })
          setTimeout(() => justDone.current.delete(item), SECOND_TAP_MS)
        },
        () => undefined,
      )
      // The next press is made on what the answer changed.
      .finally(() => requestAnimationFrame(() => underWay.current.delete(item)))
  }
  return { ...write, mutate }
}

import {
  hashKey,
  type UseMutateFunction,
  type UseMutationOptions,
  useMutation,
} from '@tanstack/react-query'
import { useRef } from 'react'

/** Within this time a second tap belongs to the first: no player has read the answer by then. */
const SECOND_TAP_MS = 300

type WriteOptions<Answer, Request, Context> = UseMutationOptions<
  Answer,
  Error,
  Request,
  Context
> & {
  /**
   * What a press is about, where one list sends for all its rows: only a second press about the same
   * is dropped.
   */
  itemOf?: (request: Request) => unknown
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
  repeats = false,
  ...options
}: WriteOptions<Answer, Request, Context>) {
  const write = useMutation(options)
  const underWay = useRef(new Set<string>())

  const mutate: UseMutateFunction<Answer, Error, Request, Context> = (...[request, after]) => {
    const item = hashKey([itemOf?.(request as Request)])
    if (!repeats) {
      if (underWay.current.has(item)) return
      underWay.current.add(item)
    }
    const answered = write.mutateAsync(request as Request, after).catch(() => undefined)
    const secondTap = new Promise(resolve => setTimeout(resolve, SECOND_TAP_MS))
    void Promise.all([answered, secondTap]).then(() => underWay.current.delete(item))
  }
  return { ...write, mutate }
}

import { watchSession } from '@quorvex/api'
import { errorMessage, useOnForeground } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { toast } from '@quorvex/ui'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent } from 'react'
import { UnheardAnswer } from '../outcomes'
import { findEnd } from './findEnd'
import type { MoneyWrite, MoneyWriteName, OpenWrite } from './moneyWrite'
import {
  changeOpenWrites,
  close,
  openWritesOf,
  rememberDone,
  seeTo,
  tellLeft,
  whenLeft,
} from './openWrites'
import { noteTold } from './sendOnce'
import { tellDone } from './tellDone'
import { tellEnd } from './useLateEnd'

// biome-ignore lint/suspicious/noExplicitAny: each kind knows its own trails and answers
export type MoneyWrites = Record<MoneyWriteName, MoneyWrite<any, any>>

/** Who comes back to the app hears so soon that a write of theirs has no answer. */
const FIRST_WAIT_MS = 15_000

/** What the records don't show by then they never will. */
const LOOKED_FOR_MS = 3_600_000

/**
 * Finds the end of writes that nobody waits for any more, and tells it: after a reload, when a tab was
 * closed, at the next sign-in, and when their screen has given up. Their kinds are loaded when there are any.
 */
export function useOpenWrites(loadKinds: () => Promise<MoneyWrites>) {
  const queryClient = useQueryClient()
  const { playerId } = useApi()

  const follow = async (write: OpenWrite) => {
    const stillLasts = watchSession()
    // What can't be loaded now will be when the app comes back to the front.
    const kind = (await loadKinds().catch(() => undefined))?.[write.kind]
    if (!kind) return
    const latest = write.leftAt + LOOKED_FOR_MS
    const release = write.isTold ? undefined : kind.narrate?.(write.trail)
    const tellUnheard = async (failure: unknown) => {
      if (write.isTold || !(failure instanceof UnheardAnswer) || !stillLasts()) throw failure
      toast.warning(errorMessage(failure))
      release?.()
      await noteTold(write)
      return findEnd(kind, write, latest)
    }
    try {
      const first = write.isTold ? latest : Date.now() + FIRST_WAIT_MS
      const answer = await findEnd(kind, write, first).catch(tellUnheard)
      // Whoever went to approve it elsewhere knows what they did.
      if (!write.isUndecided) await rememberDone(write)
      kind.onDone?.(write.trail)
      tellEnd(write.id, { answer })
      // What the screens read since may be from before it.
      void queryClient.invalidateQueries()
      await tellDone(kind, answer, stillLasts)
    } catch (failure) {
      if (!stillLasts()) return
      if (!(failure instanceof UnheardAnswer)) {
        toast.error(errorMessage(failure))
        tellEnd(write.id, { failure })
      }
      await changeOpenWrites(writes => close(writes, write, []))
    } finally {
      release?.()
    }
  }
  const look = useEffectEvent(async () => {
    if (playerId === undefined) return
    const stillLasts = watchSession()
    for (const { id } of await openWritesOf(playerId)) {
      void seeTo(id, async () => {
        // Its own tab may have found it since.
        const write = (await openWritesOf(playerId)).find(each => each.id === id)
        if (write) await follow(write)
        // Whoever has signed in meanwhile found it taken.
      }).then(() => stillLasts() || tellLeft())
    }
  })
  useOnForeground(() => void look())
  useEffect(() => whenLeft(() => void look()), [])
  // biome-ignore lint/correctness/useExhaustiveDependencies: each player has their own
  useEffect(() => void look(), [playerId])
}

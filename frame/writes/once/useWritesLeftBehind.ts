import { watchSession } from '@quorvex/api'
import { errorMessage, useOnForeground } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { toast } from '@quorvex/ui'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent } from 'react'
import { NothingDone } from '../outcomes'
import { lookFor, type WriteKind } from './lookFor'
import { type KeptWrite, takeLeftBehind, whenLeftBehind } from './sharedMemory'

// biome-ignore lint/suspicious/noExplicitAny: each kind knows its own trails and answers
type AnyKind = WriteKind<any, any>

/**
 * Tells what became of writes that were under way when the app, a tab of it or the screen that waited for
 * them was closed. Their kinds are loaded when there are any.
 */
export function useWritesLeftBehind(loadKinds: () => Promise<AnyKind[]>) {
  const queryClient = useQueryClient()
  const { playerId } = useApi()

  const tell = async ({ kind: name, trail, playerId, ...sent }: KeptWrite) => {
    const stillLasts = watchSession()
    // What can't be loaded now will be when the app comes back to the front.
    const kinds = await loadKinds().catch(() => undefined)
    if (!kinds) return { isTold: false }
    const kind = kinds.find(each => each.name === name)
    if (!kind) return { isTold: true }
    try {
      await lookFor({ kind, trail, playerId }, sent)
      toast.success(kind.done ?? '')
      // What the screens read since the start may be from before it.
      void queryClient.invalidateQueries()
    } catch (failure) {
      if (!stillLasts()) return { isTold: false }
      const show = failure instanceof NothingDone ? toast.error : toast.warning
      show(errorMessage(failure))
    }
    return { isTold: true }
  }
  const look = useEffectEvent(() => {
    if (playerId !== undefined) void takeLeftBehind(playerId, tell)
  })
  useOnForeground(look)
  useEffect(() => whenLeftBehind(look), [])
  // biome-ignore lint/correctness/useExhaustiveDependencies: each player has their own
  useEffect(look, [playerId])
}

import { storage } from '@quorvex/platform/storage'
import { useEffect } from 'react'
import { create } from 'zustand'

/** Players who asked for their tips back: the app no longer decides by itself that they know enough. */
const useKept = create<Record<string, boolean>>()(() => ({}))

const storageKey = (playerId: string) => `tips_kept:${playerId}`

export function keepTips(playerId: string) {
  useKept.setState({ [playerId]: true })
  // Without a record the wish holds for this run of the app.
  void storage.set(storageKey(playerId), '1').catch(() => undefined)
}

/** Undefined until the device has been asked. */
export function useTipsKept(playerId: string | undefined): boolean | undefined {
  useEffect(() => {
    if (playerId === undefined || playerId in useKept.getState()) return
    const learn = (kept: boolean) =>
      useKept.setState(known => ({ [playerId]: known[playerId] || kept }))
    storage.get(storageKey(playerId)).then(
      value => learn(value === '1'),
      () => learn(false),
    )
  }, [playerId])
  return useKept(kept => (playerId === undefined ? undefined : kept[playerId]))
}

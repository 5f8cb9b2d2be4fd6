import { storage } from '@quorvex/platform/storage'
import { useEffect } from 'react'
import { create } from 'zustand'
import {
  isMuted,
  NOTHING_ANSWERED,
  parseMemory,
  type ShareMemory,
  withDismissal,
  withShare,
} from './shareMemory'

const STORAGE_KEY = 'share_prompts_v1'

type ShareDismissals = { memory: ShareMemory; hydrated: boolean }

const useShareDismissalStore = create<ShareDismissals>(() => ({
  memory: NOTHING_ANSWERED,
  hydrated: false,
}))

/** What was answered before, here or in another window. Until it is known, every prompt is muted. */
export function useShareDismissals() {
  useHydrateShareDismissals()
  const { memory, hydrated } = useShareDismissalStore()
  return {
    isMuted: (subject: string) => !hydrated || isMuted(memory, subject, Date.now()),
    dismiss: (subject: string) => change(current => withDismissal(current, subject, Date.now())),
    markShared: (subject: string) => change(current => withShare(current, subject)),
  }
}

function change(update: (memory: ShareMemory) => ShareMemory) {
  const memory = update(useShareDismissalStore.getState().memory)
  useShareDismissalStore.setState({ memory })
  void storage.set(STORAGE_KEY, JSON.stringify(memory))
}

function useHydrateShareDismissals() {
  useEffect(() => {
    const { memory: before } = useShareDismissalStore.getState()
    void readMemory().then(memory => {
      // An answer given meanwhile is newer than what was read.
      const isNews = memory && useShareDismissalStore.getState().memory === before
      useShareDismissalStore.setState(isNews ? { memory, hydrated: true } : { hydrated: true })
    })
  }, [])
}

/** Nothing when the device can't tell. */
async function readMemory(): Promise<ShareMemory | undefined> {
  try {
    const kept = await storage.get(STORAGE_KEY)
    return kept === null ? NOTHING_ANSWERED : parseMemory(kept)
  } catch {
    return undefined
  }
}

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

/** The player's answers to share prompts, from storage. All prompts are hidden until they have loaded. */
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
      // If the player has answered a prompt in the meantime, what was read is outdated.
      const isCurrent = memory && useShareDismissalStore.getState().memory === before
      useShareDismissalStore.setState(isCurrent ? { memory, hydrated: true } : { hydrated: true })
    })
  }, [])
}

/** Returns undefined if the storage can't be read. */
async function readMemory(): Promise<ShareMemory | undefined> {
  try {
    const kept = await storage.get(STORAGE_KEY)
    return kept === null ? NOTHING_ANSWERED : parseMemory(kept)
  } catch {
    return undefined
  }
}

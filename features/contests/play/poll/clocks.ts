import type { Id } from '@quorvex/api'
import { useApi } from '@quorvex/frame/session'
import { storage } from '@quorvex/platform/storage'
import { useEffect } from 'react'
import { create } from 'zustand'

/** Until when each player of this device can answer the questions that they have opened. */
type Clocks = Record<string, number>

const KEY = 'trivia_clocks_v1'
const KEPT_MS = 30 * 24 * 3_600_000

const useClockStore = create<{ clocks: Clocks; isRead: boolean }>(() => ({
  clocks: {},
  isRead: false,
}))

/**
 * The clock of a question runs from the first look on, wherever the player goes meanwhile. The service
 * tells the time only when it is asked for the question again, so the device remembers it.
 */
export function useQuestionClocks() {
  const { playerId } = useApi()
  const { clocks, isRead } = useClockStore()
  useEffect(() => {
    void readKept().then(kept =>
      useClockStore.setState(now => ({ clocks: { ...kept, ...now.clocks }, isRead: true })),
    )
  }, [])
  const nameOf = (question: Id) => `${playerId} ${question}`
  return {
    /** Until then nobody knows whether the player has opened a question before. */
    isRead,
    deadlineOf: (question: Id): number | undefined => clocks[nameOf(question)],
    start: (question: Id, deadline: number) => void keep(nameOf(question), deadline),
  }
}

async function keep(name: string, deadline: number) {
  useClockStore.setState(({ clocks }) => ({ clocks: { ...clocks, [name]: deadline } }))
  // Another tab may have opened questions, too.
  const clocks = { ...(await readKept()), [name]: deadline }
  await storage.set(KEY, JSON.stringify(clocks)).catch(() => undefined)
}

/** What makes no sense, or is long over, counts as nothing. */
async function readKept(): Promise<Clocks> {
  try {
    const kept: object = JSON.parse((await storage.get(KEY)) ?? '{}')
    const oldest = Date.now() - KEPT_MS
    return Object.fromEntries(Object.entries(kept).filter(([, deadline]) => deadline > oldest))
  } catch {
    return {}
  }
}

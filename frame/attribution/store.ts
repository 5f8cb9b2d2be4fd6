import { storage } from '@quorvex/platform/storage'
import { DEFAULT_REFERRAL_CODE } from '@quorvex/settings'
import { useEffect } from 'react'
import { create } from 'zustand'

const STORAGE_KEY = 'attribution_v1'
const CODE_LIFETIME_MS = 30 * 24 * 3_600_000

/** The service refuses the whole sign-in if the code is longer. */
const MAX_CODE_LENGTH = 100

/** How the player found the app: a friend's code, and the campaign that brought them. */
type AttributionRecord = {
  code?: string
  capturedAt?: number
  utm?: Record<string, string>
}

type AttributionStore = AttributionRecord & {
  /** Whether the attempt to read the stored record has ended, successfully or not. */
  hydrated: boolean
  hydrate: () => Promise<void>
  capture: (code: string | undefined, utm: Record<string, string>) => void
  clear: () => void
}

export const useAttributionStore = create<AttributionStore>()((set, get) => {
  const write = () => {
    const { code, capturedAt, utm } = get()
    void storage.set(STORAGE_KEY, JSON.stringify({ code, capturedAt, utm })).catch(() => undefined)
  }

  return {
    hydrated: false,

    async hydrate() {
      const stored = await readRecord()
      const captured = get()
      const isFresh = Date.now() - (stored.capturedAt ?? 0) < CODE_LIFETIME_MS
      const isStoredCodeValid = isFresh && parseReferralCode(stored.code)
      const code = captured.code ? captured : isStoredCodeValid ? stored : {}
      set({
        code: code.code,
        capturedAt: code.capturedAt,
        utm: mergeUtm(stored.utm, captured.utm),
        hydrated: true,
      })
      // Only write after the stored record has been read, because earlier the write would have replaced it.
      if (captured.code || captured.utm) write()
    },

    capture(givenCode, utm) {
      const code = parseReferralCode(givenCode)
      const isNewCode = Boolean(code) && code !== get().code
      if (!isNewCode && Object.keys(utm).length === 0) return
      if (isNewCode) set({ code, capturedAt: Date.now() })
      set({ utm: mergeUtm(get().utm, utm) })
      if (get().hydrated) write()
    },

    clear() {
      set({ code: undefined, capturedAt: undefined, utm: undefined })
      void storage.remove(STORAGE_KEY).catch(() => undefined)
    },
  }
})

export function useHydrateAttribution() {
  useEffect(() => {
    void useAttributionStore.getState().hydrate()
  }, [])
}

export function useReferralCode(): string | undefined {
  return useAttributionStore(store => store.code)
}

/** Returns the captured code, or the default code for players who came without one. */
export function useEffectiveReferralCode(): string | undefined {
  return effectiveCode(useReferralCode())
}

export function effectiveCode(captured: string | undefined): string | undefined {
  return captured || DEFAULT_REFERRAL_CODE || undefined
}

/** Returns the referral code in a link's parameter, or undefined if it can't be a code. */
export function parseReferralCode(text: string | undefined): string | undefined {
  const code = text?.trim()
  return code && code.length <= MAX_CODE_LENGTH ? code : undefined
}

async function readRecord(): Promise<AttributionRecord> {
  try {
    const record: unknown = JSON.parse((await storage.get(STORAGE_KEY)) ?? '{}')
    return typeof record === 'object' && record !== null ? record : {}
  } catch {
    return {}
  }
}

function mergeUtm(before?: Record<string, string>, after?: Record<string, string>) {
  return before || after ? { ...before, ...after } : undefined
}

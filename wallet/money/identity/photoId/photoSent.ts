import type { Verification } from '@quorvex/api'
import { useApi } from '@quorvex/frame/session'
import { storage } from '@quorvex/platform/storage'
import { create } from 'zustand'
import { createJSONStorage, persist } from 'zustand/middleware'

type Sent = { playerId: string; at: number; before: string }

/** The last photo ID that left this device, until the service's record has news of it. */
const usePhotosSent = create<{ last?: Sent }>()(
  persist(() => ({}), {
    name: 'photo_id_sent',
    storage: createJSONStorage(() => ({
      getItem: storage.get,
      setItem: storage.set,
      removeItem: storage.remove,
    })),
  }),
)

type Standing = Verification | null | undefined

/** Tells one decision from the next. */
export const decisionOf = (record: Standing) =>
  [record?.state ?? 'unverified', record?.decided_at].join(' ')

/** What has had no answer for so long got lost on its way: the player may send another. */
const LONGEST_CHECK_MS = 10 * 60_000

/** Where the service doesn't say when it decided, an old refusal may still stand for a while. */
const OLD_NEWS_MS = 12_000

export function usePhotoSent() {
  const { playerId } = useApi()
  const last = usePhotosSent(sent => sent.last)
  const own = last?.playerId === playerId ? last : undefined

  const hasNews = (record: Standing, readAt: number) =>
    !own ||
    decisionOf(record) !== own.before ||
    (record?.state === 'failed' && !record.decided_at && readAt > own.at + OLD_NEWS_MS)

  return {
    keep(before: string) {
      if (playerId) usePhotosSent.setState({ last: { playerId, at: Date.now(), before } })
    },
    /** Whether the record, read at that time, already tells of the photo. */
    hasNews,
    isBeingChecked: (record: Standing, readAt: number) =>
      own !== undefined && Date.now() < own.at + LONGEST_CHECK_MS && !hasNews(record, readAt),
  }
}

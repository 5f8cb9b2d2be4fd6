import { resetWithPlayerSession } from '@quorvex/frame/session'
import { hasShareSheet, openShareSheet, type SharedContent } from '@quorvex/platform/share'
import { toast } from '@quorvex/ui'
import { create } from 'zustand'

type ShareRequest = { title: string; message: string; link: string }

/** What the app's own share sheet shows. It's used where the system has none. */
export const useSharePanel = create<{ content?: SharedContent }>(() => ({}))
resetWithPlayerSession(useSharePanel)

/** Opens the share sheet with a link. Doesn't report whether the player then shares it. */
export function useShare() {
  return async ({ title, message, link }: ShareRequest): Promise<void> => {
    const content = { title, message: `${message}\n${link}`, url: link }
    if (!hasShareSheet()) return useSharePanel.setState({ content })
    try {
      await openShareSheet(content)
    } catch (failure) {
      if (!isDismissal(failure)) toast.error("Couldn't share that link.")
    }
  }
}

export function isDismissal(failure: unknown): boolean {
  return failure instanceof Error && ['AbortError', 'NotAllowedError'].includes(failure.name)
}

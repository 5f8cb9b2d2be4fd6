import { createPageCheck, ErrorBoundary } from '@quorvex/frame'
import { usePlayerSessionId } from '@quorvex/frame/session'
import { waitUpTo } from '@quorvex/platform/pause'
import { toast } from '@quorvex/ui'
import { type ReactNode, useState } from 'react'
import { type Chat, ChatContext, type ChatTarget } from './chat'

const FAILURE = 'Couldn’t open the chat.'

/** If the sheet's code takes longer to load, the press fails: the player no longer expects the chat to open. */
const MAX_WAIT_MS = 8_000

/** Not `React.lazy`, which doesn't retry after a failed download. */
const fetchSheet = async () => (await import('./ChatSheet')).ChatSheet

/** Provides the app's only chat sheet, in which any screen can open any thread. */
export function ChatProvider({ children }: { children: ReactNode }) {
  // Keeps its value when the sheet closes, because the texts are still visible during the animation.
  const [target, setTarget] = useState<ChatTarget>()
  const [isOpen, setIsOpen] = useState(false)
  const [ChatSheet, setChatSheet] = useState<Awaited<ReturnType<typeof fetchSheet>>>()
  const sessionId = usePlayerSessionId()
  const [openedInSession, setOpenedInSession] = useState(sessionId)
  if (sessionId !== openedInSession) {
    setOpenedInSession(sessionId)
    setTarget(undefined)
    setIsOpen(false)
  }
  // One stable object, so that the components that open chats don't re-render when one opens.
  const [chat] = useState<Chat>(() => ({
    open: next => {
      const isStillOnPage = createPageCheck()
      setTarget(next)
      waitUpTo(MAX_WAIT_MS, fetchSheet())
        .then(fetched => {
          if (!fetched) throw new Error(FAILURE)
          setChatSheet(() => fetched)
          if (isStillOnPage()) setIsOpen(true)
        })
        .catch(() => toast.error(FAILURE))
    },
    close: () => setIsOpen(false),
  }))
  return (
    <ChatContext value={chat}>
      {children}
      {target && ChatSheet && (
        <ErrorBoundary failure={FAILURE}>
          <ChatSheet
            key={`${target.anchorType} ${target.anchorKey}`}
            target={target}
            visible={isOpen}
          />
        </ErrorBoundary>
      )}
    </ChatContext>
  )
}

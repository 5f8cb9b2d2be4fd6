import { Beside } from '@quorvex/frame'
import { useTurn } from '@quorvex/frame/session'
import { lazy, type ReactNode, Suspense, useState } from 'react'
import { type Chat, ChatContext, type ChatTarget } from './chat'

const ChatSheet = lazy(() => import('./ChatSheet').then(module => ({ default: module.ChatSheet })))

/** Hosts the one chat sheet of the app: any screen opens any thread in it. */
export function ChatProvider({ children }: { children: ReactNode }) {
  // Outlives the visit: the sheet keeps its words while it closes.
  const [target, setTarget] = useState<ChatTarget>()
  const [isOpen, setIsOpen] = useState(false)
  const turn = useTurn()
  const [openedIn, setOpenedIn] = useState(turn)
  if (turn !== openedIn) {
    setOpenedIn(turn)
    setTarget(undefined)
    setIsOpen(false)
  }
  // Made once: whoever opens chats isn't redrawn by them.
  const [chat] = useState<Chat>(() => ({
    open: next => {
      setTarget(next)
      setIsOpen(true)
    },
    close: () => setIsOpen(false),
  }))
  return (
    <ChatContext value={chat}>
      {children}
      {target && (
        <Beside failure="Couldn’t open the chat.">
          <Suspense>
            <ChatSheet
              key={`${target.anchorType} ${target.anchorKey}`}
              target={target}
              visible={isOpen}
            />
          </Suspense>
        </Beside>
      )}
    </ChatContext>
  )
}

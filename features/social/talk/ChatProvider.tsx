import { Beside, watchPlace } from '@quorvex/frame'
import { useTurn } from '@quorvex/frame/session'
import { toast } from '@quorvex/ui'
import { type ReactNode, useState } from 'react'
import { type Chat, ChatContext, type ChatTarget } from './chat'

const FAILURE = 'Couldn’t open the chat.'

/** Not `React.lazy`, which never asks again after a failure. */
const fetchSheet = async () => (await import('./ChatSheet')).ChatSheet

/** Hosts the one chat sheet of the app: any screen opens any thread in it. */
export function ChatProvider({ children }: { children: ReactNode }) {
  // Outlives the visit: the sheet keeps its words while it closes.
  const [target, setTarget] = useState<ChatTarget>()
  const [isOpen, setIsOpen] = useState(false)
  const [ChatSheet, setChatSheet] = useState<Awaited<ReturnType<typeof fetchSheet>>>()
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
      const isStillThere = watchPlace()
      setTarget(next)
      fetchSheet().then(
        fetched => {
          setChatSheet(() => fetched)
          if (isStillThere()) setIsOpen(true)
        },
        () => toast.error(FAILURE),
      )
    },
    close: () => setIsOpen(false),
  }))
  return (
    <ChatContext value={chat}>
      {children}
      {target && ChatSheet && (
        <Beside failure={FAILURE}>
          <ChatSheet
            key={`${target.anchorType} ${target.anchorKey}`}
            target={target}
            visible={isOpen}
          />
        </Beside>
      )}
    </ChatContext>
  )
}

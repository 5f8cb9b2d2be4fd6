import { Beside, watchPlace } from '@quorvex/frame'
import { useTurn } from '@quorvex/frame/session'
import { within } from '@quorvex/platform/pause'
import { toast } from '@quorvex/ui'
import { type ReactNode, useState } from 'react'
import { type Chat, ChatContext, type ChatTarget } from './chat'

const FAILURE = 'Couldn’t open the chat.'

/** Later nobody expects it any more. The next press does. */
const LONGEST_WAIT_MS = 8_000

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
      within(LONGEST_WAIT_MS, fetchSheet())
        .then(fetched => {
          if (!fetched) throw new Error(FAILURE)
          setChatSheet(() => fetched)
          if (isStillThere()) setIsOpen(true)
        })
        .catch(() => toast.error(FAILURE))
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

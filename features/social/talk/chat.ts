import type { AnchorType } from '@quorvex/api'
import { createContext, useContext } from 'react'

/** A thread as the chat sheet shows it. */
export type ChatTarget = {
  anchorType: AnchorType
  anchorKey: string
  title?: string
  placeholder?: string
}

export type Chat = { open: (target: ChatTarget) => void; close: () => void }

export const ChatContext = createContext<Chat>({ open: () => undefined, close: () => undefined })

/** Opens and closes the one chat sheet of the app. */
export function useChat(): Chat {
  return useContext(ChatContext)
}

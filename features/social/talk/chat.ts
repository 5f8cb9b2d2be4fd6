import type { AnchorType } from '@quorvex/api'
import { createContext, useContext } from 'react'

/** The thread to open in the chat sheet, and the texts to show with it. */
export type ChatTarget = {
  anchorType: AnchorType
  anchorKey: string
  title?: string
  placeholder?: string
}

export type Chat = { open: (target: ChatTarget) => void; close: () => void }

export const ChatContext = createContext<Chat>({ open: () => undefined, close: () => undefined })

/** Opens and closes the app's chat sheet. */
export function useChat(): Chat {
  return useContext(ChatContext)
}

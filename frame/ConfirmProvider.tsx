import { ConfirmDialog } from '@quorvex/ui'
import { createContext, type ReactNode, useContext, useRef, useState } from 'react'

export type ConfirmOptions = {
  title: string
  message?: string
  confirmLabel?: string
  cancelLabel?: string
  destructive?: boolean
}

type Confirm = (options: ConfirmOptions) => Promise<boolean>

const ConfirmContext = createContext<Confirm | null>(null)

/** One question at a time; the asking code awaits the answer. */
export function ConfirmProvider({ children }: { children: ReactNode }) {
  // Outlives the answer: the dialog keeps its words while it closes.
  const [question, setQuestion] = useState<ConfirmOptions>()
  const [isOpen, setIsOpen] = useState(false)
  const answerQuestion = useRef<(answer: boolean) => void>(undefined)

  const confirm: Confirm = options => {
    // A question that is pushed aside counts as cancelled: its caller may not wait for ever.
    answerQuestion.current?.(false)
    setQuestion(options)
    setIsOpen(true)
    return new Promise(resolve => {
      answerQuestion.current = resolve
    })
  }
  const answer = (confirmed: boolean) => {
    setIsOpen(false)
    answerQuestion.current?.(confirmed)
    answerQuestion.current = undefined
  }

  return (
    <ConfirmContext value={confirm}>
      {children}
      {question && (
        <ConfirmDialog
          {...question}
          visible={isOpen}
          onConfirm={() => answer(true)}
          onCancel={() => answer(false)}
        />
      )}
    </ConfirmContext>
  )
}

export function useConfirm(): Confirm {
  const confirm = useContext(ConfirmContext)
  if (!confirm) throw new Error('useConfirm must be used within a <ConfirmProvider>')
  return confirm
}

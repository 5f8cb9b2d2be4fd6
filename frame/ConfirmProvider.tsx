import { useApi } from '@quorvex/frame/session'
import { ConfirmDialog, toast } from '@quorvex/ui'
import {
  createContext,
  type ReactNode,
  useContext,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react'

export type ConfirmOptions = {
  title: string
  message?: string
  confirmLabel?: string
  cancelLabel?: string
  destructive?: boolean
}

/** Nothing when the question was taken back. */
type Answer = boolean | undefined

type Confirm = (options: ConfirmOptions) => Promise<Answer>

type Asked = {
  answer: Promise<Answer>
  /** Takes the question back, unless it has been answered. */
  withdraw: () => void
}

const ConfirmContext = createContext<((options: ConfirmOptions) => Asked) | null>(null)

const nobody: Confirm = async () => false
let reachPlayer = nobody

/** For code outside the screens. With nobody there to ask the answer is no. */
export const askPlayer: Confirm = options => reachPlayer(options)

/** One question at a time; the asking code awaits the answer. Nobody answers for a player who is gone. */
export function ConfirmProvider({ children }: { children: ReactNode }) {
  // Outlives the answer: the dialog keeps its words while it closes.
  const [question, setQuestion] = useState<ConfirmOptions>()
  const [isOpen, setIsOpen] = useState(false)
  const answerQuestion = useRef<(answer: Answer) => void>(undefined)

  const ask = (options: ConfirmOptions): Asked => {
    // A question that is pushed aside counts as cancelled: its caller may not wait for ever.
    answerQuestion.current?.(false)
    setQuestion(options)
    setIsOpen(true)
    let withdraw = () => {}
    const asked = new Promise<Answer>(resolve => {
      answerQuestion.current = resolve
      withdraw = () => {
        if (answerQuestion.current !== resolve) return
        answer(undefined)
        toast.info('This has just changed, so that question was closed.')
      }
    })
    return { answer: asked, withdraw }
  }
  const answer = (confirmed: Answer) => {
    setIsOpen(false)
    answerQuestion.current?.(confirmed)
    answerQuestion.current = undefined
  }

  const { playerId } = useApi()
  const takeBack = useEffectEvent(() => answer(undefined))
  useEffect(() => {
    if (playerId) return takeBack
  }, [playerId])

  const askFromOutside = useEffectEvent(ask)
  useEffect(() => {
    reachPlayer = options => askFromOutside(options).answer
    return () => {
      reachPlayer = nobody
    }
  }, [])

  return (
    <ConfirmContext value={ask}>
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

/**
 * The question goes with whoever asks it: nobody is asked about what is no longer there. So a button that is there
 * while something can be done asks about that itself.
 */
export function useConfirm(): Confirm {
  const ask = useContext(ConfirmContext)
  if (!ask) throw new Error('useConfirm must be used within a <ConfirmProvider>')
  const latest = useRef<Asked>(undefined)
  useEffect(() => () => latest.current?.withdraw(), [])
  return options => {
    latest.current = ask(options)
    return latest.current.answer
  }
}

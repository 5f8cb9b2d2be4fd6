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
import { Dimensions, useWindowDimensions } from 'react-native'
import { type Answer, type Confirm, type ConfirmOptions, setQuestionHandler } from './askPlayer'

type PendingQuestion = {
  answer: Promise<Answer>
  /** Closes the question, unless it has been answered. */
  close: () => void
}

const ConfirmContext = createContext<((options: ConfirmOptions) => PendingQuestion) | null>(null)

/**
 * Shows one confirmation dialog at a time. When the player signs out, the open
 * question closes without an answer.
 */
export function ConfirmProvider({ children }: { children: ReactNode }) {
  // Kept after the answer, because the dialog still shows its text while it closes.
  const [question, setQuestion] = useState<ConfirmOptions>()
  const [isOpen, setIsOpen] = useState(false)
  const answerQuestion = useRef<(answer: Answer) => void>(undefined)

  const { width } = useWindowDimensions()
  const renderedWidth = useRef(width)
  useEffect(() => {
    renderedWidth.current = width
  }, [width])
  /**
   * Whether the device is being rotated. That can remount the component that has asked,
   * but its question is still valid.
   */
  const isRotating = () => Dimensions.get('window').width !== renderedWidth.current

  const ask = (options: ConfirmOptions): PendingQuestion => {
    // A new question replaces the open one, which then counts as cancelled, so that
    // its caller doesn't wait forever.
    answerQuestion.current?.(false)
    setQuestion(options)
    setIsOpen(true)
    let close = () => {}
    const answerPromise = new Promise<Answer>(resolve => {
      answerQuestion.current = resolve
      close = () => {
        if (answerQuestion.current !== resolve || isRotating()) return
        answer(undefined)
        toast.info('This has just changed, so that question was closed.')
      }
    })
    return { answer: answerPromise, close }
  }
  const answer = (confirmed: Answer) => {
    setIsOpen(false)
    answerQuestion.current?.(confirmed)
    answerQuestion.current = undefined
  }

  const { playerId } = useApi()
  const closeQuestion = useEffectEvent(() => answer(undefined))
  useEffect(() => {
    if (playerId) return closeQuestion
  }, [playerId])

  const askFromOutside = useEffectEvent(ask)
  useEffect(() => setQuestionHandler(options => askFromOutside(options).answer), [])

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
 * Returns a function that asks the player to confirm something. The question closes when the component that
 * asked it unmounts. So use this hook in a component that is mounted only as long as the action is
 * possible, such as the button itself.
 */
export function useConfirm(): Confirm {
  const ask = useContext(ConfirmContext)
  if (!ask) throw new Error('useConfirm must be used within a <ConfirmProvider>')
  const latest = useRef<PendingQuestion>(undefined)
  useEffect(() => () => latest.current?.close(), [])
  return options => {
    latest.current = ask(options)
    return latest.current.answer
  }
}

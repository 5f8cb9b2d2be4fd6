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
import { type Answer, type Confirm, type ConfirmOptions, reachPlayerBy } from './askPlayer'

type Asked = {
  answer: Promise<Answer>
  /** Takes the question back, unless it has been answered. */
  withdraw: () => void
}

const ConfirmContext = createContext<((options: ConfirmOptions) => Asked) | null>(null)

/** One question at a time; the asking code awaits the answer. Nobody answers for a player who is gone. */
export function ConfirmProvider({ children }: { children: ReactNode }) {
  // Outlives the answer: the dialog keeps its words while it closes.
  const [question, setQuestion] = useState<ConfirmOptions>()
  const [isOpen, setIsOpen] = useState(false)
  const answerQuestion = useRef<(answer: Answer) => void>(undefined)

  const { width } = useWindowDimensions()
  const drawnWidth = useRef(width)
  useEffect(() => {
    drawnWidth.current = width
  }, [width])
  /** A phone that is being turned puts a page’s parts into other places: whoever asked is there as much as before. */
  const isRotating = () => Dimensions.get('window').width !== drawnWidth.current

  const ask = (options: ConfirmOptions): Asked => {
    // A question that is pushed aside counts as cancelled: its caller may not wait for ever.
    answerQuestion.current?.(false)
    setQuestion(options)
    setIsOpen(true)
    let withdraw = () => {}
    const asked = new Promise<Answer>(resolve => {
      answerQuestion.current = resolve
      withdraw = () => {
        if (answerQuestion.current !== resolve || isRotating()) return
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
  useEffect(() => reachPlayerBy(options => askFromOutside(options).answer), [])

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

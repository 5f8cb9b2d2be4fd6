export type ConfirmOptions = {
  title: string
  message?: string
  confirmLabel?: string
  cancelLabel?: string
  destructive?: boolean
}

/** Undefined if the question closed without an answer. */
export type Answer = boolean | undefined

export type Confirm = (options: ConfirmOptions) => Promise<Answer>

const answerNo: Confirm = async () => false
let questionHandler = answerNo

/**
 * Asks the player for confirmation from outside React. If no `ConfirmProvider` is mounted, the answer is no.
 * This file must not import the dialog, because code that fetches and sends data loads before any components.
 */
export const askPlayer: Confirm = options => questionHandler(options)

/** Sets the function that shows these questions. Returns a function that removes it again. */
export function setQuestionHandler(ask: Confirm): () => void {
  questionHandler = ask
  return () => {
    questionHandler = answerNo
  }
}

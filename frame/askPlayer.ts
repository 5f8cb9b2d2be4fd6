export type ConfirmOptions = {
  title: string
  message?: string
  confirmLabel?: string
  cancelLabel?: string
  destructive?: boolean
}

/** Nothing when the question was taken back. */
export type Answer = boolean | undefined

export type Confirm = (options: ConfirmOptions) => Promise<Answer>

const nobody: Confirm = async () => false
let reachPlayer = nobody

/**
 * For code outside the screens. With nobody there to ask the answer is no. The dialog stays out of this file: what
 * reads and writes is loaded before anything that draws.
 */
export const askPlayer: Confirm = options => reachPlayer(options)

/** Puts these questions to the player from now on. Gives the way to stop. */
export function reachPlayerBy(ask: Confirm): () => void {
  reachPlayer = ask
  return () => {
    reachPlayer = nobody
  }
}

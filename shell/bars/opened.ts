import { endsWithTurn } from '@quorvex/frame/session'
import { create } from 'zustand'

/**
 * What the bars have opened. It outlives them: each page brings bars of its own, once its code is here. Unknown until
 * the first press: most visits need neither.
 */
export const useOpened = create<{ you?: boolean; feedback?: boolean }>(() => ({}))
endsWithTurn(useOpened)

import { resetWithPlayerSession } from '@quorvex/frame/session'
import { create } from 'zustand'

/**
 * Which sheets the bars' buttons have opened. It is a store, because each page renders bars of its own, and a
 * loading page replaces them when its code arrives. A sheet stays undefined until it is first opened, and
 * isn't rendered before that.
 */
export const useOpenSheets = create<{ you?: boolean; feedback?: boolean }>(() => ({}))
resetWithPlayerSession(useOpenSheets)

import { resetWithPlayerSession } from '@quorvex/frame/session'
import { create } from 'zustand'

/**
 * Which sheets the buttons in the bars have opened. This isn't component state, because each page renders
 * its own bars, and remounts them when its code has loaded: an open sheet would close. A sheet is
 * undefined, and isn't rendered, until it is first opened.
 */
export const useOpenSheets = create<{ you?: boolean; feedback?: boolean }>(() => ({}))
resetWithPlayerSession(useOpenSheets)

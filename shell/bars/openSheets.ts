import { resetWithPlayerSession } from '@quorvex/frame/session'
import { create } from 'zustand'

/**
 * Which sheets the buttons in the bars have opened. Component state would be lost, because each page renders
 * its own bars, and they are remounted when the page's code has loaded. A sheet stays undefined, and isn't
 * rendered, until it is first opened.
 */
export const useOpenSheets = create<{ you?: boolean; feedback?: boolean }>(() => ({}))
resetWithPlayerSession(useOpenSheets)

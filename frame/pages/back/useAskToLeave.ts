import { type ConfirmOptions, useConfirm } from '@quorvex/frame/ConfirmProvider'
import { type Leave, unsaved } from '@quorvex/platform/unsaved'
import { useIsFocused, useNavigation } from 'expo-router'
import { usePreventRemove } from 'expo-router/react-navigation'
import { useEffect, useEffectEvent } from 'react'

/** The questions of all pages that hold something, also of those beneath the one in front. */
const questions = new Set<() => Promise<boolean | undefined>>()

/** For a way out that takes every page away. */
export async function mayLeaveAll(): Promise<boolean> {
  for (const ask of questions) if (!(await ask())) return false
  return true
}

/**
 * While a page holds what would be lost with it, nobody leaves it without a question: not by "Back", by a
 * link or, in a browser, by a reload.
 */
export function useAskToLeave(isUnsaved: boolean, question: ConfirmOptions) {
  const navigation = useNavigation()
  const confirm = useConfirm()
  const ask = async (leave: Leave) => {
    if (await confirm(question)) leave()
  }
  usePreventRemove(isUnsaved, ({ data }) => void ask(() => navigation.dispatch(data.action)))

  const confirmLeaving = useEffectEvent(() => confirm(question))
  useEffect(() => {
    if (!isUnsaved) return
    const asked = () => confirmLeaving()
    questions.add(asked)
    return () => void questions.delete(asked)
  }, [isUnsaved])

  // The router can't hold back a browser that has gone to another page.
  const isInFront = useIsFocused()
  const guard = useEffectEvent(() => unsaved.guard(leave => void ask(leave)))
  useEffect(() => (isUnsaved && isInFront ? guard() : undefined), [isUnsaved, isInFront])
}

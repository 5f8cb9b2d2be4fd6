import { type ConfirmOptions, useConfirm } from '@quorvex/frame/ConfirmProvider'
import { type Leave, unsaved } from '@quorvex/platform/unsaved'
import { useIsFocused, useNavigation } from 'expo-router'
import { usePreventRemove } from 'expo-router/react-navigation'
import { useEffect, useEffectEvent } from 'react'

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

  // The router can't hold back a browser that has gone to another page.
  const isInFront = useIsFocused()
  const guard = useEffectEvent(() => unsaved.guard(leave => void ask(leave)))
  useEffect(() => (isUnsaved && isInFront ? guard() : undefined), [isUnsaved, isInFront])
}

import { type ConfirmOptions, useConfirm } from '@quorvex/frame/ConfirmProvider'
import { type Leave, unsaved } from '@quorvex/platform/unsaved'
import { useIsFocused, useNavigation } from 'expo-router'
import { usePreventRemove } from 'expo-router/react-navigation'
import { useEffect, useEffectEvent } from 'react'

/** `onLeave` may throw away what the player leaves behind. */
type Question = ConfirmOptions & { onLeave?: () => void }

/**
 * While a page holds what isn't finished, nobody closes it without a question: not by "Back", by a link or,
 * in a browser, by a reload. Some ways out can't ask, such as signing out: what would be a pity to lose is
 * kept outside its page.
 */
export function useAskToLeave(isUnsaved: boolean, { onLeave, ...question }: Question) {
  const navigation = useNavigation()
  const confirm = useConfirm()
  const ask = async (leave: Leave) => {
    if (!(await confirm(question))) return
    leave()
    onLeave?.()
  }
  usePreventRemove(isUnsaved, ({ data }) => void ask(() => navigation.dispatch(data.action)))

  // The router can't hold back a browser that has gone to another page.
  const isInFront = useIsFocused()
  const askNow = useEffectEvent((leave: Leave) => void ask(leave))
  useEffect(
    () => (isUnsaved && isInFront ? unsaved.guard(leave => askNow(leave)) : undefined),
    [isUnsaved, isInFront],
  )
}

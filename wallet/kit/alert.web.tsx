/*
 * Lets code outside React open a dialog that React renders. `alert` passes its text and buttons to
 * a function in module scope, which `AlertHost` sets while it is mounted, and the host keeps them
 * in state and draws a sheet. A call made while no host is mounted does nothing, and a call made
 * while a dialog is open replaces its content.
 */
import { Button, HStack, Sheet, Text } from '@quorvex/ui'
import { useEffect, useState } from 'react'
import type { KitAlertButton } from './alert'

export type { KitAlertButton }

type Dialog = { title: string; message?: string; buttons: KitAlertButton[] }

let showDialog: ((question: Dialog) => void) | undefined

/** Shows a dialog through the `AlertHost`, because browsers have no dialog with custom buttons. */
export function alert(title: string, message?: string, buttons: KitAlertButton[] = []) {
  showDialog?.({ title, message, buttons: buttons.length > 0 ? buttons : [{ text: 'OK' }] })
}

export function AlertHost() {
  // Kept after the player has answered, so that the dialog still shows its text while it closes.
  const [question, setQuestion] = useState<Dialog>()
  const [isOpen, setIsOpen] = useState(false)
  useEffect(() => {
    showDialog = next => {
      setQuestion(next)
      setIsOpen(true)
    }
    return () => {
      showDialog = undefined
    }
  }, [])
  if (!question) return null

  const { title, message, buttons } = question
  // Closes before it runs the handler, so that a handler which calls `alert` again leaves the new
  // dialog open. Dismissing the sheet counts as pressing the first button with the `cancel` style;
  // without such a button it only closes.
  const answer = (button: KitAlertButton | undefined) => {
    setIsOpen(false)
    button?.onPress?.()
  }
  return (
    <Sheet
      visible={isOpen}
      onClose={() => answer(buttons.find(({ style }) => style === 'cancel'))}
      title={title}
      size="compact"
      footer={
        <HStack gap="sm">
          {buttons.map(button => (
            <Button
              key={button.text}
              title={button.text ?? 'OK'}
              variant={BUTTON_VARIANTS[button.style ?? 'default']}
              onPress={() => answer(button)}
              style={{ flex: 1 }}
            />
          ))}
        </HStack>
      }
    >
      {message && <Text color="textSecondary">{message}</Text>}
    </Sheet>
  )
}

const BUTTON_VARIANTS = {
  default: 'primary',
  cancel: 'secondary',
  destructive: 'destructive',
} as const

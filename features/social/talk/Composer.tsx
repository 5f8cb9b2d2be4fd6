import { useApi } from '@quorvex/frame/session'
import { isSendKey } from '@quorvex/platform/sendKey'
import { Button, Field, HStack } from '@quorvex/ui'
import { useState } from 'react'

export type ComposerProps = {
  placeholder: string
  isPosting: boolean
  /** Sends the text, and calls back if that fails. */
  onPost: (text: string, onError: () => void) => void
  /** Hears when the player comes to the field, and leaves it. */
  onWriting?: (isWriting: boolean) => void
}

/** Where players write. What couldn't be posted comes back, before what they have written since. */
export function Composer({ placeholder, isPosting, onPost, onWriting }: ComposerProps) {
  const { authenticated } = useApi()
  const [text, setText] = useState('')
  const trimmed = text.trim()
  const post = () => {
    if (trimmed === '' || isPosting) return
    setText('')
    onPost(trimmed, () => setText(written => [trimmed, written].filter(Boolean).join('\n')))
  }
  if (!authenticated) return null
  return (
    <HStack gap="sm" align="flex-end">
      <Field
        multiline
        aria-label={placeholder}
        placeholder={placeholder}
        value={text}
        onChangeText={setText}
        onFocus={() => onWriting?.(true)}
        onBlur={() => onWriting?.(false)}
        onKeyPress={event => {
          if (!isSendKey(event)) return
          event.preventDefault()
          post()
        }}
        style={{ flex: 1 }}
      />
      <Button
        title="Post"
        variant="save"
        disabled={trimmed === '' || isPosting}
        onPress={post}
        style={{ height: 48 }}
      />
    </HStack>
  )
}

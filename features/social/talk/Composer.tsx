import { useApi } from '@quorvex/frame/session'
import { isSendKey } from '@quorvex/platform/sendKey'
import { Button, Field, HStack } from '@quorvex/ui'
import type { Dispatch, SetStateAction } from 'react'

export type ComposerProps = {
  /** Kept by whoever stays while this goes: the words wait for the player to come back. */
  written: [string, Dispatch<SetStateAction<string>>]
  placeholder: string
  isPosting: boolean
  /** Sends the text; calls back once it stands. */
  onPost: (text: string, onPosted: () => void) => void
  /** Hears when the player comes to the field, and leaves it. */
  onWriting?: (isWriting: boolean) => void
}

/** Where players write. What they wrote stays in sight until it is posted. */
export function Composer(props: ComposerProps) {
  const { placeholder, isPosting, onPost, onWriting } = props
  const { authenticated } = useApi()
  const [text, setText] = props.written
  const trimmed = text.trim()
  const post = () => {
    if (trimmed === '' || isPosting) return
    onPost(trimmed, () =>
      setText(written => (written.startsWith(text) ? written.slice(text.length) : written)),
    )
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

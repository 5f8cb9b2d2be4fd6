import type { OwnKey } from '@quorvex/frame/freshness'
import { useApi } from '@quorvex/frame/session'
import { isSendKey } from '@quorvex/platform/sendKey'
import { Button, Field, Fieldset, HStack } from '@quorvex/ui'
import { useDraft } from './drafts'

type ComposerProps = {
  placeholder: string
  /** Names the write that posts what is written here. */
  place: OwnKey
  onPost: (text: string, after: { onTaken: () => void }) => void
  /** Hears when the player comes to the field, and leaves it. */
  onWriting?: (isWriting: boolean) => void
}

/** Where players write. What couldn't be posted stays there, also for whoever comes back later. */
export function Composer({ placeholder, place, onPost, onWriting }: ComposerProps) {
  const { authenticated } = useApi()
  const { text, write, isPosting, keepUntilTaken } = useDraft(place)
  const trimmed = text.trim()
  const post = () => {
    if (trimmed !== '') onPost(trimmed, keepUntilTaken())
  }
  if (!authenticated) return null
  return (
    <HStack gap="sm" align="flex-end">
      <Fieldset isSending={isPosting} flex={1}>
        <Field
          multiline
          aria-label={placeholder}
          placeholder={placeholder}
          value={text}
          onChangeText={write}
          onFocus={() => onWriting?.(true)}
          onBlur={() => onWriting?.(false)}
          onKeyPress={event => {
            if (!isSendKey(event)) return
            event.preventDefault()
            post()
          }}
        />
      </Fieldset>
      <Button
        title="Post"
        variant="save"
        loading={isPosting}
        disabled={trimmed === ''}
        onPress={post}
        style={{ height: 48 }}
      />
    </HStack>
  )
}

import type { OwnKey } from '@quorvex/frame/freshness'
import { useApi } from '@quorvex/frame/session'
import { takeSendKey } from '@quorvex/platform/sendKey'
import { Button, Field, HStack, UncoveredView } from '@quorvex/ui'
import { useDraft } from './drafts'

type ComposerProps = {
  placeholder: string
  /** Names the write that posts what is written here. */
  place: OwnKey
  onPost: (text: string, after: { onTaken: () => void }) => void
  /** Hears when the player comes to the field, and leaves it. */
  onWriting?: (isWriting: boolean) => void
}

/** Where players write. What couldn't be posted comes back, also for whoever has closed the sheet since. */
export function Composer({ placeholder, place, onPost, onWriting }: ComposerProps) {
  const { authenticated } = useApi()
  const { text, write, isPosting, take } = useDraft(place)
  const trimmed = text.trim()
  const post = () => {
    if (trimmed !== '' && !isPosting) onPost(trimmed, take())
  }
  if (!authenticated) return null
  return (
    <HStack gap="sm" align="flex-end">
      <Field
        multiline
        aria-label={placeholder}
        placeholder={placeholder}
        value={text}
        onChangeText={write}
        onFocus={() => onWriting?.(true)}
        onBlur={() => onWriting?.(false)}
        onKeyPress={event => {
          if (takeSendKey(event)) post()
        }}
        style={{ flex: 1 }}
      />
      <UncoveredView>
        <Button
          title="Post"
          variant="save"
          disabled={trimmed === '' || isPosting}
          onPress={post}
          style={{ height: 48 }}
        />
      </UncoveredView>
    </HStack>
  )
}

import type { OwnKey } from '@quorvex/frame/freshness'
import { useApi } from '@quorvex/frame/session'
import { takeSendKey } from '@quorvex/platform/sendKey'
import { Button, Field, HStack, UncoveredView } from '@quorvex/ui'
import { useDraft } from './drafts'

type ComposerProps = {
  placeholder: string
  /** The mutation key of the request that posts the text. It also identifies the draft. */
  place: OwnKey
  onPost: (text: string, after: { onTaken: () => void }) => void
  /** Called when the text field gets or loses the focus. */
  onWriting?: (isWriting: boolean) => void
}

/** A text field with a "Post" button. If posting fails, the text comes back, even after the sheet was closed. */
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

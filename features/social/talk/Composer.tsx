import type { PlayerRecordKey } from '@quorvex/frame/freshness'
import { useApi } from '@quorvex/frame/session'
import { handleSendKey } from '@quorvex/platform/sendKey'
import { Button, Field, HStack, UncoveredView } from '@quorvex/ui'
import { useDraft } from './drafts'

type ComposerProps = {
  placeholder: string
  /** The mutation key of the request that posts the text. It also identifies the draft. */
  writeKey: PlayerRecordKey
  onPost: (text: string, after: { onSuccessAnywhere: () => void }) => void
  /** Called when the text field gets or loses the focus. */
  onWriting?: (isWriting: boolean) => void
}

/**
 * A text field with a "Post" button. If posting fails, the text comes back, even after the sheet was closed.
 */
export function Composer({ placeholder, writeKey, onPost, onWriting }: ComposerProps) {
  const { authenticated } = useApi()
  const { text, setText, isPosting, clearForSending } = useDraft(writeKey)
  const trimmed = text.trim()
  const post = () => {
    if (trimmed !== '' && !isPosting) onPost(trimmed, clearForSending())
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
          if (handleSendKey(event)) post()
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

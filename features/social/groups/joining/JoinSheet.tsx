/*
 * Takes an invite code, joins the group and then closes the sheet and opens the group's page. The
 * typed code stays in the field until a join succeeds, so a mistyped one can be corrected.
 */
import { navigateFromOverlay } from '@quorvex/frame'
import { Button, Field, Fieldset, Sheet, VStack } from '@quorvex/ui'
import { router } from 'expo-router'
import { useState } from 'react'
import { isCompleteCode, normaliseCode, useJoinGroup } from '../queries'

type JoinSheetProps = { visible: boolean; onClose: () => void }

export function JoinSheet({ visible, onClose }: JoinSheetProps) {
  const join = useJoinGroup()
  const [code, setCode] = useState('')
  const submit = () => {
    // Needed besides the disabled button, because the keyboard's go key calls `submit` directly.
    if (!isCompleteCode(code)) return
    join.mutate(normaliseCode(code), {
      onSuccessAnywhere: () => setCode(''),
      onSuccess: ({ group_id }) => {
        // Without an id there is no page to open, so the sheet just closes.
        if (group_id === undefined) return onClose()
        const group = { pathname: '/groups/[id]', params: { id: String(group_id) } } as const
        // Closing and navigating are handed over together, so `navigateFromOverlay` controls both.
        // `push` keeps the current page in the history.
        navigateFromOverlay(onClose, () => router.push(group))
      },
    })
  }
  return (
    <Sheet visible={visible} onClose={onClose} title="Join a group" size="compact">
      <VStack gap="md">
        <Fieldset isSending={join.isPending}>
          <Field
            label="Invite code"
            placeholder="ABCD2345"
            autoFocus
            autoCapitalize="characters"
            autoCorrect={false}
            maxLength={16}
            returnKeyType="go"
            value={code}
            onChangeText={text => setCode(text.toUpperCase())}
            onSubmitEditing={submit}
          />
        </Fieldset>
        <Button
          title="Join"
          variant="save"
          fullWidth
          loading={join.isPending}
          disabled={!isCompleteCode(code)}
          onPress={submit}
        />
      </VStack>
    </Sheet>
  )
}

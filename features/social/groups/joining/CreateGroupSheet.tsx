/*
 * Asks for a name, creates a group with it and reports the name and invite code to the parent,
 * which decides what to open next. The button and the keyboard's go key share one submit function.
 */
import { Button, Field, Fieldset, Sheet, Text, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { useCreateGroup } from '../queries'

type CreateGroupSheetProps = {
  visible: boolean
  onClose: () => void
  onCreated: (name: string, inviteCode: string) => void
}

/**
 * Applies to the text as typed, so spaces that are trimmed later count too.
 */
export const MAX_NAME_LENGTH = 120

export function CreateGroupSheet({ visible, onClose, onCreated }: CreateGroupSheetProps) {
  const create = useCreateGroup()
  const [typed, setTyped] = useState('')
  const name = typed.trim()
  const submit = () => {
    // The button is disabled for a blank name, but the go key still gets here. Three spaces trim
    // to nothing and stop at this line.
    if (name === '') return
    create.mutate(
      { name },
      {
        // Cleared on success only, so after a refusal the name is still there for another try.
        onSuccessAnywhere: () => setTyped(''),
        onSuccess: ({ group }) => onCreated(group?.name ?? name, group?.invite_code ?? ''),
      },
    )
  }
  return (
    <Sheet visible={visible} onClose={onClose} title="New group" size="compact">
      <VStack gap="md">
        <Fieldset isSending={create.isPending}>
          <Field
            label="Name"
            placeholder="Super Bowl Party"
            autoFocus
            maxLength={MAX_NAME_LENGTH}
            returnKeyType="go"
            value={typed}
            onChangeText={setTyped}
            onSubmitEditing={submit}
          />
        </Fieldset>
        <Text variant="caption" color="textSecondary">
          Invite-only, with standings on. Both can be changed later.
        </Text>
        <Button
          title="Create group"
          variant="save"
          fullWidth
          loading={create.isPending}
          disabled={name === ''}
          onPress={submit}
        />
      </VStack>
    </Sheet>
  )
}

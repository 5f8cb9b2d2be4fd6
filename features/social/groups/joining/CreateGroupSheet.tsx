import { Button, Field, Sheet, Text, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { useCreateGroup } from '../queries'

type CreateGroupSheetProps = {
  visible: boolean
  onClose: () => void
  onCreated: (name: string, inviteCode: string) => void
}

export const LONGEST_NAME = 120

export function CreateGroupSheet({ visible, onClose, onCreated }: CreateGroupSheetProps) {
  const create = useCreateGroup()
  const [typed, setTyped] = useState('')
  const name = typed.trim()
  const submit = () => {
    if (name === '' || create.isPending) return
    create.mutate(
      { name },
      {
        onSuccess: ({ group }) => {
          setTyped('')
          onCreated(group?.name ?? name, group?.invite_code ?? '')
        },
      },
    )
  }
  return (
    <Sheet visible={visible} onClose={onClose} title="New group" size="compact">
      <VStack gap="md">
        <Field
          label="Name"
          placeholder="Super Bowl Party"
          autoFocus
          maxLength={LONGEST_NAME}
          returnKeyType="go"
          value={typed}
          onChangeText={setTyped}
          onSubmitEditing={submit}
        />
        <Text variant="caption" color="textSecondary">
          Invite-only, with standings on. Both can be changed later.
        </Text>
        <Button
          title="Create group"
          variant="save"
          fullWidth
          disabled={name === '' || create.isPending}
          onPress={submit}
        />
      </VStack>
    </Sheet>
  )
}

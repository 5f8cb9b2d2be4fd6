/*
 * Edits a group along two paths that don't wait for each other. Edited texts collect in a local
 * object that overrides the stored ones until they are saved together, while each option picker
 * sends a change of its own. What is shown is the stored group with these local values on top. The
 * owner also gets a section for deleting the group, which closes the sheet, asks for confirmation
 * and then goes to the list of groups.
 */
import type { SocialGroup } from '@quorvex/api'
import { handoffToSheet, replaceFinishedPage, useConfirm } from '@quorvex/frame'
import {
  Button,
  Divider,
  Field,
  Fieldset,
  OptionPicker,
  SectionHeader,
  Sheet,
  VStack,
} from '@quorvex/ui'
import { useState } from 'react'
import { MAX_NAME_LENGTH } from '../joining/CreateGroupSheet'
import { useDeleteGroup, useUpdateGroup } from '../queries'

const WHO_CAN_JOIN = [
  {
    value: 'invite',
    label: 'Invite only',
    description: 'Only people with the link or the code can join. It will not appear anywhere.',
  },
  {
    value: 'public',
    label: 'Public',
    description: 'Anyone can find this group and join it without an invite.',
  },
] as const

/**
 * The picker works with strings while the group stores a boolean: "on" is sent as true and "off"
 * as false, and a missing value is shown as "on".
 */
const STANDINGS = [
  {
    value: 'on',
    label: 'Keep a running table',
    description: 'Every settled contest adds to an all-time table of wins and net for the group.',
  },
  {
    value: 'off',
    label: 'No standings',
    description: 'Contests still run and settle normally — this group just does not keep a table.',
  },
] as const

type GroupSettingsSheetProps = {
  visible: boolean
  onClose: () => void
  group: SocialGroup
  /**
   * Decides only whether the delete section is shown. The other settings are the same for an
   * admin.
   */
  isOwner: boolean
}

/** The group's settings. Options are saved when they are selected, texts with "Save changes". */
export function GroupSettingsSheet({ visible, onClose, group, isOwner }: GroupSettingsSheetProps) {
  const { group_id, name, member_count = 0 } = group
  const confirm = useConfirm()
  // Held above the Sheet, so the text doesn't depend on whether the Sheet keeps its children
  // mounted while it is closed.
  const [typed, setTyped] = useState<TextEdits>({})
  // Three separate updates, so that saving an option doesn't put the texts' button into its
  // loading state, and one picker's chosen value doesn't replace the other's.
  const update = useUpdateGroup(group_id)
  const visibilityUpdate = useUpdateGroup(group_id)
  const standingsUpdate = useUpdateGroup(group_id)
  // Later spreads win, so a chosen value covers the stored one: with "invite" stored and "public"
  // chosen, the picker shows Public. An update without a chosen value spreads nothing, and the
  // stored value shows.
  const { visibility, standings_enabled } = {
    ...group,
    ...visibilityUpdate.chosen,
    ...standingsUpdate.chosen,
  }
  const remove = useDeleteGroup(group_id)
  const askToDelete = async () => {
    const isSure = await confirm({
      title: `Delete ${name}?`,
      message: `This removes the group for all ${member_count} members and its standings history stops being visible. Contests that already ran are unaffected.`,
      confirmLabel: 'Delete group',
      destructive: true,
    })
    // Runs only after a confirmed dialog, and leaves the page only once the deletion has
    // succeeded.
    if (isSure) remove.mutate(undefined, { onSuccess: () => replaceFinishedPage('/groups') })
  }
  return (
    <Sheet visible={visible} onClose={onClose} title="Group settings" size="tall">
      <VStack gap="lg">
        <TextFields group={group} typed={typed} onType={setTyped} update={update} />
        <Divider />
        <OptionPicker
          label="Who can join"
          options={WHO_CAN_JOIN}
          value={visibility}
          actsAtOnce
          onChange={choice => visibilityUpdate.mutate({ visibility: choice })}
        />
        <OptionPicker
          label="Standings"
          options={STANDINGS}
          value={standings_enabled === false ? 'off' : 'on'}
          actsAtOnce
          onChange={choice => standingsUpdate.mutate({ standings_enabled: choice === 'on' })}
        />
        {isOwner && (
          <DangerZone
            onDelete={() => {
              // The sheet is closed before the dialog is handed over. This component remains
              // mounted with visible false, so the confirmation and the mutation can still finish.
              onClose()
              handoffToSheet(() => void askToDelete())
            }}
          />
        )}
      </VStack>
    </Sheet>
  )
}

/** The texts that the player has changed but not saved yet. */
type TextEdits = { name?: string; description?: string }

type TextFieldsProps = {
  group: SocialGroup
  typed: TextEdits
  /**
   * Receives the complete set of edits, not one field. A successful save passes an empty object,
   * which makes both fields follow the group again.
   */
  onType: (typed: TextEdits) => void
  update: ReturnType<typeof useUpdateGroup>
}

/** A field that the player hasn't changed follows the group's current text, and isn't sent. */
function TextFields({ group, typed, onType, update }: TextFieldsProps) {
  // A missing description gets the same default as the field shows, so an untouched field compares
  // as equal and isn't sent.
  const stored = { name: group.name, description: group.description ?? '' }
  const { name, description } = { ...stored, ...typed }
  const type = (field: keyof TextEdits) => (text: string) => {
    // Takes the field out and puts it back only if it differs from the stored text. With "Office
    // Pool" stored, typing "Office Pool 2" gives { name: 'Office Pool 2' }, and deleting the
    // addition gives {} again, so the field can follow later renames.
    const { [field]: _before, ...others } = typed
    onType(text === stored[field] ? others : { ...others, [field]: text })
  }
  // Spreading false adds nothing, so only real differences are sent. "Office Pool " trims to the
  // stored name and leaves the change empty, which keeps the button disabled. A description that
  // differs only by a space does count as a change.
  const change = {
    ...(name.trim() !== stored.name && { name: name.trim() }),
    ...(description !== stored.description && { description }),
  }
  return (
    <VStack gap="md">
      <Fieldset isSending={update.isPending} gap="md">
        <Field label="Name" maxLength={MAX_NAME_LENGTH} value={name} onChangeText={type('name')} />
        <Field
          label="Description"
          placeholder="What is this group for?"
          multiline
          numberOfLines={3}
          maxLength={1_000}
          value={description}
          onChangeText={type('description')}
        />
      </Fieldset>
      <Button
        title="Save changes"
        variant="save"
        fullWidth
        loading={update.isPending}
        disabled={Object.keys(change).length === 0 || name.trim() === ''}
        onPress={() => update.mutate(change, { onSuccessAnywhere: () => onType({}) })}
      />
    </VStack>
  )
}

function DangerZone({ onDelete }: { onDelete: () => void }) {
  return (
    <VStack gap="sm">
      <SectionHeader title="Danger zone" />
      <Button title="Delete group" variant="destructive" fullWidth onPress={onDelete} />
    </VStack>
  )
}

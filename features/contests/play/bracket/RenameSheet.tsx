/*
 * Shows a sheet with one text field for a bracket's name and sends the name when the player
 * presses Save or submits the field. The text lives in local state, which is filled from the entry
 * when the sheet opens. A successful save closes the sheet, while a refusal stays visible at the
 * field.
 */
import type { BracketEntry } from '@quorvex/api'
import { useRenameBracketEntry } from '@quorvex/exchange/engagements'
import { errorMessage } from '@quorvex/frame/queries'
import { Button, Field, Fieldset, Sheet } from '@quorvex/ui'
import { useState } from 'react'

type RenameSheetProps = { entry: BracketEntry; visible: boolean; onClose: () => void }

export function RenameSheet({ entry, visible, onClose }: RenameSheetProps) {
  const { entry_id, entry_detail } = entry
  const [name, setName] = useState('')
  // Starts as false, so a sheet that is mounted already visible is filled too.
  const [wasVisible, setWasVisible] = useState(false)
  const rename = useRenameBracketEntry()
  // Runs during rendering, so the field has its text before the open sheet is painted. The guard
  // prevents an endless loop: after `setWasVisible`, the next render finds both values equal.
  if (visible !== wasVisible) {
    setWasVisible(visible)
    // Keep a name that is still being saved or was refused.
    if (visible && !rename.isPending && !rename.isError) setName(entry_detail?.entry_name ?? '')
  }
  const save = () => rename.mutate({ entry_id, entry_name: name }, { onSuccess: onClose })
  return (
    <Sheet
      visible={visible}
      onClose={onClose}
      title="Name this bracket"
      size="compact"
      footer={
        <Button
          title="Save"
          fullWidth
          loading={rename.isPending}
          onPress={save}
          testID="bracket-rename-save"
        />
      }
    >
      <Fieldset isSending={rename.isPending}>
        <Field
          label="Bracket name"
          value={name}
          onChangeText={setName}
          onSubmitEditing={save}
          hint="Running more than one? Names are how you tell them apart."
          error={rename.error ? errorMessage(rename.error) : undefined}
          testID="bracket-name-input"
        />
      </Fieldset>
    </Sheet>
  )
}

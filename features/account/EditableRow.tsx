import { Button, Field, HStack, Icon, Text, useFittingFont, VStack } from '@quorvex/ui'
import { type ReactNode, useState } from 'react'

type EditableRowProps = {
  label: string
  value: string
  placeholder?: string
  /** Why the value can't be edited. */
  lockedReason?: string
  saving: boolean
  error?: string
  hint?: string
  canSave?: boolean
  autoCapitalize?: 'none' | 'words'
  onSave: (value: string) => void
  onCancel?: () => void
  /** Called when the typed text changes, for checks while the player types. */
  onDraftChange?: (draft: string) => void
  /** Shown below the field while the value is edited. */
  children?: ReactNode
}

/** One value of the profile. Turns into a text field when the player presses "Edit". */
export function EditableRow({
  label,
  value,
  placeholder,
  lockedReason,
  saving,
  error,
  hint,
  canSave = true,
  autoCapitalize = 'none',
  onSave,
  onCancel,
  onDraftChange,
  children,
}: EditableRowProps) {
  const [draft, setDraft] = useState<string>()
  const edit = (text: string) => {
    setDraft(text)
    onDraftChange?.(text)
  }
  const close = (reported: string) => {
    setDraft(undefined)
    onDraftChange?.(reported)
  }

  if (draft === undefined) {
    return (
      <ProfileRow label={label} value={value} lockedReason={lockedReason}>
        {!lockedReason && (
          <Button
            title="Edit"
            aria-label={`Edit ${label}`}
            variant="link"
            onPress={() => edit(value)}
          />
        )}
      </ProfileRow>
    )
  }

  const typed = draft.trim()
  const isWorthSaving = canSave && typed !== '' && typed !== value && !saving
  const save = () => {
    if (!isWorthSaving) return
    onSave(typed)
    close('')
  }
  return (
    <VStack gap="sm">
      <Field
        label={label}
        value={draft}
        onChangeText={edit}
        placeholder={placeholder}
        error={error}
        hint={hint}
        autoFocus
        autoCapitalize={autoCapitalize}
        autoCorrect={false}
        onSubmitEditing={save}
      />
      {children}
      <HStack gap="sm">
        <Button
          title="Cancel"
          variant="secondary"
          size="sm"
          onPress={() => {
            close(value)
            onCancel?.()
          }}
        />
        <Button
          title="Save"
          size="sm"
          variant="save"
          loading={saving}
          disabled={!isWorthSaving}
          onPress={save}
        />
      </HStack>
    </VStack>
  )
}

type ProfileRowProps = {
  label: string
  value: string
  /** Shown below the value. */
  note?: ReactNode
  lockedReason?: string
  /** Shown on the right. */
  children?: ReactNode
}

export function ProfileRow({ label, value, note, lockedReason, children }: ProfileRowProps) {
  // An e-mail address is one long word. Shrink it rather than break it in the middle.
  const { onLayout, fontStyle } = useFittingFont(value, 'body')
  return (
    <HStack>
      <VStack gap="none" flex={1}>
        <Text variant="caption" color="textSecondary">
          {label}
        </Text>
        <Text numberOfLines={2} onLayout={onLayout} style={[{ alignSelf: 'stretch' }, fontStyle]}>
          {value || '—'}
        </Text>
        {note}
        {lockedReason && (
          <HStack gap="xs">
            <Icon name="lock" size={12} color="textSecondary" />
            <Text variant="caption" color="textSecondary" style={{ flexShrink: 1 }}>
              {lockedReason}
            </Text>
          </HStack>
        )}
      </VStack>
      {children}
    </HStack>
  )
}

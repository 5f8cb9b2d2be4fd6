/*
 * Lets the organiser pick a contest format, writes its type and any competition type into the
 * form, then calls onChosen.
 */
import { OptionPicker } from '@quorvex/ui'
import type { CreateForm } from '../form/useCreateForm'
import { CREATE_FORMATS } from './formats'

type FormatStepProps = { form: CreateForm; onChosen: () => void }

export function FormatStep({ form, onChosen }: FormatStepProps) {
  const { type, extras, setType, patchExtras } = form
  // A format without a competition_type_id takes the form's current one as its default, so it
  // matches on type alone.
  const chosen = CREATE_FORMATS.find(
    ({ type: ofType, competition_type_id = extras.competition_type_id }) =>
      ofType === type && competition_type_id === extras.competition_type_id,
  )
  return (
    <OptionPicker
      label="What kind of contest?"
      options={CREATE_FORMATS}
      value={chosen?.value}
      actsAtOnce
      onChange={value => {
        const format = CREATE_FORMATS.find(each => each.value === value)
        if (!format) return
        setType(format.type)
        const { competition_type_id } = format
        // Formats without an id skip this patch.
        if (competition_type_id) patchExtras({ competition_type_id })
        onChosen()
      }}
    />
  )
}

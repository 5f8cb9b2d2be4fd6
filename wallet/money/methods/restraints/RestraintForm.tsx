/*
 * Frames a restricting form with a heading, the caller's own fields and a consent row, and offers
 * a row of chips for picking one number. The form can be sent once the caller reports its fields
 * as complete and the player has ticked the consent. The tick is held here, while the picked value
 * belongs to the caller.
 */
import { Chip, HStack, Text, VStack } from '@quorvex/ui'
import { type ComponentProps, useState } from 'react'
import { CheckRow } from '../../CheckRow'
import { SubmitForm } from '../../SubmitForm'
import { ViewHeading } from '../../ViewHeading'

/**
 * `disabled` is left out because the form works it out itself from `isComplete` and the consent.
 */
type RestraintFormProps = Omit<ComponentProps<typeof SubmitForm>, 'disabled'> & {
  title: string
  text?: string
  /** The statement that the player must accept first. */
  consent: string
  isComplete: boolean
}

/** A form with which players restrict a payment method. It can't be undone at once, so they must confirm it. */
export function RestraintForm({
  title,
  text,
  children,
  consent,
  isComplete,
  ...form
}: RestraintFormProps) {
  // Starts unticked on each mount. Picking another option later doesn't clear it.
  const [hasUnderstood, setHasUnderstood] = useState(false)
  return (
    <SubmitForm {...form} disabled={!isComplete || !hasUnderstood}>
      <VStack gap="sm">
        <ViewHeading title={title} />
        {text && <Text color="textSecondary">{text}</Text>}
      </VStack>
      {children}
      <CheckRow label={consent} checked={hasUnderstood} onChange={setHasUnderstood} />
    </SubmitForm>
  )
}

type OptionsProps = {
  label: string
  /**
   * The values must be unique within the list, since they also serve as React keys.
   */
  options: readonly (readonly [label: string, value: number])[]
  value?: number
  onChange: (value: number) => void
}

export function Options({ label, options, value, onChange }: OptionsProps) {
  return (
    <VStack gap="sm" role="group" aria-label={label}>
      <Text variant="label" color="textSecondary">
        {label}
      </Text>
      <HStack gap="sm" style={{ flexWrap: 'wrap' }}>
        {options.map(([name, option]) => (
          <Chip
            key={option}
            label={name}
            selected={option === value}
            onPress={() => onChange(option)}
          />
        ))}
      </HStack>
    </VStack>
  )
}

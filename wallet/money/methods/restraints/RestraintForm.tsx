import { Button, Chip, HStack, Text, VStack } from '@quorvex/ui'
import { type ReactNode, useState } from 'react'
import { CheckRow } from '../../CheckRow'

type RestraintFormProps = {
  title: string
  text?: string
  /** The choices. */
  children: ReactNode
  /** What the player has to have understood first. */
  consent: string
  action: string
  busyAction: string
  isComplete: boolean
  onSubmit: () => void
  loading: boolean
  error?: string
}

/** Something that players forbid themselves, and can't take back at once. */
export function RestraintForm({
  title,
  text,
  children,
  consent,
  action,
  busyAction,
  isComplete,
  onSubmit,
  loading,
  error,
}: RestraintFormProps) {
  const [hasUnderstood, setHasUnderstood] = useState(false)
  return (
    <VStack gap="lg" paddingY="lg">
      <VStack gap="sm">
        <Text variant="h2" role="heading" aria-level={2}>
          {title}
        </Text>
        {text && <Text color="textSecondary">{text}</Text>}
      </VStack>
      {children}
      <CheckRow label={consent} checked={hasUnderstood} onChange={setHasUnderstood} />
      {error && (
        <Text color="negative" role="alert">
          {error}
        </Text>
      )}
      <Button
        title={loading ? busyAction : action}
        fullWidth
        disabled={loading || !isComplete || !hasUnderstood}
        onPress={onSubmit}
      />
    </VStack>
  )
}

type OptionsProps = {
  label: string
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

import type { SettingRow } from '@quorvex/frame/player'
import { Chip, Field, HStack, Text, VStack } from '@quorvex/ui'
import { type ComponentProps, useState } from 'react'
import { optionLabel } from './optionLabel'

type SettingControlProps = {
  row: SettingRow
  onSave: (value: string) => void
}

/** One setting that the service keeps: a choice of chips, or a number. */
export function SettingControl({ row, onSave }: SettingControlProps) {
  const isChoice = row.optionType === 'select' && row.options.length > 0
  return (
    <VStack gap="sm">
      <VStack gap="none">
        <HStack justify="space-between">
          <Text variant="bodyMedium">{row.label}</Text>
          {row.isDefault && (
            <Text variant="caption" color="textSecondary">
              Default
            </Text>
          )}
        </HStack>
        {row.description && (
          <Text variant="caption" color="textSecondary">
            {row.description}
          </Text>
        )}
      </VStack>
      {isChoice ? (
        <HStack gap="sm" style={{ flexWrap: 'wrap' }}>
          {row.options.map(option => (
            <Chip
              key={option}
              size="sm"
              label={optionLabel(row.name, option)}
              selected={option === row.value}
              onPress={() => {
                if (option !== row.value) onSave(option)
              }}
            />
          ))}
        </HStack>
      ) : (
        <NumberSetting row={row} onSave={onSave} />
      )}
    </VStack>
  )
}

const NUMBER_FIELDS = new Map<string, ComponentProps<typeof Field>>([
  [
    'unit_size',
    {
      prefix: <Text color="textSecondary">$</Text>,
      hint: 'Your usual trade size — the quick amounts are 1x, 2x and 3x of it.',
    },
  ],
  [
    'collar_pct',
    {
      trailing: <Text color="textSecondary">as a decimal</Text>,
      hint: 'How far past the quoted price a market order may fill. 0.02 = 2%.',
    },
  ],
])

function NumberSetting({ row, onSave }: SettingControlProps) {
  /** What is being typed: else the field shows the value that holds, wherever it was chosen. */
  const [typed, setTyped] = useState<string>()
  const save = () => {
    const value = typed?.trim()
    if (value && value !== row.value) onSave(value)
    setTyped(undefined)
  }
  return (
    <Field
      variant="number"
      aria-label={row.label}
      value={typed ?? row.value}
      onChangeText={setTyped}
      onBlur={save}
      {...NUMBER_FIELDS.get(row.name)}
    />
  )
}

import { createSessionCheck } from '@quorvex/api'
import { parseAmount } from '@quorvex/exchange/money'
import type { SettingRow } from '@quorvex/frame/player'
import { Chip, Field, HStack, Text, VStack } from '@quorvex/ui'
import { type ComponentProps, useEffect, useEffectEvent, useState } from 'react'
import { optionLabel } from './optionLabel'

type SettingControlProps = {
  row: SettingRow
  onSave: (value: string) => void
}

/** Edits one setting that the service stores: with chips if it has options, otherwise with a number field. */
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
        <HStack role="group" aria-label={row.label} gap="sm" style={{ flexWrap: 'wrap' }}>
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

/**
 * Converts typed numbers such as "1,000" or "12,50" to the service's format. Returns anything else unchanged,
 * for the service to refuse.
 */
function formatNumberInput(setting: string, typed: string): string {
  const number = setting === 'unit_size' ? parseAmount(typed) : Number(typed.replace(',', '.'))
  return Number.isNaN(number) ? typed : String(number)
}

/** `savedValue` is the setting's value at the time the player left the field. It is undefined while they type. */
type Typed = { text: string; savedValue?: string }

function NumberSetting({ row, onSave }: SettingControlProps) {
  // The typed text is discarded when the setting gets another value, for example from another device. But not
  // while the player is typing: the next digit would be appended to a number that they didn't type.
  const [typed, setTyped] = useState<Typed>({ text: row.value, savedValue: row.value })
  const text =
    typed.savedValue === undefined || typed.savedValue === row.value ? typed.text : row.value
  const save = () => {
    setTyped({ text, savedValue: row.value })
    const input = text.trim()
    if (!input || input === row.value) return
    const value = formatNumberInput(row.name, input)
    if (value !== row.value) onSave(value)
  }
  // Save when the page closes: the field is unmounted without an `onBlur`.
  const saveOnUnmount = useEffectEvent(() => {
    if (typed.savedValue === undefined) save()
  })
  useEffect(() => {
    const isSamePlayer = createSessionCheck()
    return () => {
      if (isSamePlayer()) saveOnUnmount()
    }
  }, [])
  return (
    <Field
      variant="number"
      aria-label={row.label}
      value={text}
      onChangeText={input => setTyped({ text: input })}
      onBlur={save}
      {...NUMBER_FIELDS.get(row.name)}
    />
  )
}

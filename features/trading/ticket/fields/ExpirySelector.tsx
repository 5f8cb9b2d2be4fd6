/*
 * Edits an expiry as a preset or, for the custom preset, as a count and a unit. Each control sends
 * the caller a copy of the whole value with one property changed, so a custom count isn't lost
 * when the player tries another preset. Only the typed text is kept here.
 */
import { EXPIRY_OPTIONS, EXPIRY_UNITS, expiryCaption } from '@quorvex/exchange/orders'
import type { ExpiryConfig } from '@quorvex/exchange/slip'
import { Field, SegmentedControl, Text, VStack } from '@quorvex/ui'
import { useState } from 'react'

type ExpirySelectorProps = {
  value: ExpiryConfig
  onChange: (value: ExpiryConfig) => void
  /** When the contest starts. */
  scheduledAt?: string
  now: Date
}

/** Lets the player choose when the order expires. */
export function ExpirySelector({ value, onChange, scheduledAt, now }: ExpirySelectorProps) {
  const { preset, customValue, customUnit } = value
  // Keep the text as typed: "1." is the same number as "1", but the player may be about to type "1.5".
  const [typed, setTyped] = useState('')
  // With "1." typed and 1 stored, the typed text is shown; if the stored count becomes 3 by other
  // means, "3" is shown. A stored 0 that doesn't match the typed text leaves the field empty.
  const shown = parseCount(typed) === customValue ? typed : String(customValue || '')
  const handleText = (text: string) => {
    // Text such as "1a" is dropped, which leaves both the field and the value as they were.
    if (Number.isNaN(parseCount(text))) return
    setTyped(text)
    onChange({ ...value, customValue: parseCount(text) })
  }
  return (
    <VStack gap="sm">
      <Text variant="label" color="textSecondary">
        EXPIRES
      </Text>
      <SegmentedControl
        options={EXPIRY_OPTIONS}
        value={preset}
        onChange={next => onChange({ ...value, preset: next })}
      />
      <Text variant="caption" color="textSecondary">
        {expiryCaption(value, scheduledAt, now)}
      </Text>
      {preset === 'custom' && (
        <>
          <Field
            aria-label="How many"
            inputMode="decimal"
            maxLength={8}
            placeholder="10"
            value={shown}
            onChangeText={handleText}
            style={{ width: 80 }}
          />
          <SegmentedControl
            options={EXPIRY_UNITS}
            value={customUnit}
            onChange={next => onChange({ ...value, customUnit: next })}
          />
        </>
      )}
    </VStack>
  )
}

/**
 * Empty text and a lone "." count as 0. A comma works as a decimal point, so "1,5" is 1.5. NaN
 * marks text that isn't a plain number.
 */
const parseCount = (text: string) =>
  /^\d*[.,]?\d*$/.test(text) ? Number(text.replace(',', '.')) || 0 : Number.NaN

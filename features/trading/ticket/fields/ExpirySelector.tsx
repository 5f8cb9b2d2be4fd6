import { EXPIRY_OPTIONS, EXPIRY_UNITS, expiryCaption } from '@quorvex/exchange/orders'
import type { ExpiryConfig } from '@quorvex/exchange/slip'
import { Field, SegmentedControl, Text, VStack } from '@quorvex/ui'

type ExpirySelectorProps = {
  value: ExpiryConfig
  onChange: (value: ExpiryConfig) => void
  /** When the contest starts. */
  scheduledAt?: string
  now: Date
}

/** How long the order waits for somebody to take it. */
export function ExpirySelector({ value, onChange, scheduledAt, now }: ExpirySelectorProps) {
  const { preset, customValue, customUnit } = value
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
            inputMode="numeric"
            maxLength={8}
            placeholder="10"
            value={customValue > 0 ? String(customValue) : ''}
            onChangeText={text =>
              onChange({ ...value, customValue: Number(text.replace(/\D/g, '')) })
            }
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

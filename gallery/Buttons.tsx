/*
 * Draws the buttons, badges and chips of the UI library in their variants, sizes and states, so
 * that they can be compared side by side. The lists of variants and tones drive the loops, so a
 * new entry appears in each matching specimen without further changes. The buttons and badges are
 * static, and only the chips hold state.
 */
import {
  Avatar,
  Badge,
  type BadgeProps,
  Button,
  type ButtonVariant,
  CATEGORY_KEYS,
  Chip,
} from '@quorvex/ui'
import { useState } from 'react'
import { Row, Specimen } from './Specimen'

/**
 * Each variant is drawn four times: in three sizes and once disabled. Its name serves as title and
 * React key, so it must not appear twice.
 */
const VARIANTS: ButtonVariant[] = [
  'primary',
  'positive',
  'destructive',
  'accent',
  'secondary',
  'outline',
  'link',
  'ghost',
]

/**
 * `tone` is optional on the badge, so `NonNullable` removes `undefined` from the type of the
 * entries. The categories come last and follow the library's own list.
 */
const TONES: NonNullable<BadgeProps['tone']>[] = [
  'neutral',
  'positive',
  'negative',
  'warning',
  'info',
  'live',
  'primary',
  ...CATEGORY_KEYS,
]

export function Buttons() {
  return (
    <>
      {(['sm', 'md', 'lg'] as const).map(size => (
        <Specimen key={size} name={`Button, ${size}`}>
          <Row>
            {VARIANTS.map(variant => (
              <Button key={variant} title={variant} variant={variant} size={size} />
            ))}
          </Row>
        </Specimen>
      ))}
      <Specimen name="Button, disabled">
        <Row>
          {VARIANTS.map(variant => (
            <Button key={variant} title={variant} variant={variant} disabled />
          ))}
        </Row>
      </Specimen>
      <Specimen name="Button, loading and with icons">
        <Row>
          <Button title="Loading" loading />
          <Button title="Loading" variant="outline" loading />
          <Button title="New" leftIcon="plus" />
          <Button title="More" rightIcon="arrow-right" variant="outline" />
        </Row>
        <Button title="Full width" fullWidth />
      </Specimen>
      <Chips />
      {(['md', 'sm'] as const).map(size => (
        <Specimen key={size} name={`Badge, ${size}`}>
          {[false, true].map(filled => (
            <Row key={String(filled)}>
              {TONES.map(tone => (
                <Badge key={tone} label={tone} tone={tone} size={size} filled={filled} />
              ))}
            </Row>
          ))}
        </Specimen>
      ))}
    </>
  )
}

/**
 * The first row acts as one single choice, while the second shows chips without a press handler.
 */
function Chips() {
  const [chosen, setChosen] = useState('All')
  // Spread into a chip, this gives it both its selected state and its handler. The label is the
  // identity: after a press on "Live", only the chip that passed "Live" here is selected, so
  // labels in the row must differ.
  const choose = (label: string) => ({
    selected: label === chosen,
    onPress: () => setChosen(label),
  })
  return (
    <Specimen name="Chip">
      <Row>
        <Chip label="All" {...choose('All')} />
        <Chip label="Live" leftIcon="zap" {...choose('Live')} />
        <Chip label="Small" size="sm" {...choose('Small')} />
        <Chip label="Sat" sublabel="12" {...choose('Sat')} />
        <Chip label="Rosa" leading={<Avatar name="Rosa Delmar" size={20} />} {...choose('Rosa')} />
        <Chip label="Disabled" disabled onPress={() => setChosen('Disabled')} />
      </Row>
      <Row>
        <Chip label="A tag" leftIcon="clock" />
        <Chip label="A small tag" size="sm" />
        {CATEGORY_KEYS.map(key => (
          <Chip key={key} label={key} category={key} leftIcon={key} />
        ))}
      </Row>
    </Specimen>
  )
}

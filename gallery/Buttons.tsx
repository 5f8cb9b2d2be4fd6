import {
  Badge,
  type BadgeProps,
  Button,
  type ButtonVariant,
  CATEGORY_KEYS,
  Chip,
} from '@quorvex/ui'
import { useState } from 'react'
import { Row, Specimen } from './Specimen'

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

const TONES: NonNullable<BadgeProps['tone']>[] = [
  'neutral',
  'positive',
  'negative',
  'warning',
  'info',
  'live',
]

export function Buttons() {
  const [chosen, setChosen] = useState('All')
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
      <Specimen name="Button, states">
        <Row>
          <Button title="Loading" loading />
          <Button title="Disabled" disabled />
          <Button title="With icons" leftIcon="plus" rightIcon="arrow-right" variant="outline" />
        </Row>
        <Button title="Full width" fullWidth />
      </Specimen>
      <Specimen name="Chip">
        <Row>
          {['All', 'Live', 'Today'].map(label => (
            <Chip
              key={label}
              label={label}
              selected={label === chosen}
              onPress={() => setChosen(label)}
            />
          ))}
          <Chip label="Disabled" disabled onPress={() => undefined} />
          <Chip label="Sat" sublabel="12" onPress={() => undefined} />
          <Chip label="Static" leftIcon="clock" />
          {CATEGORY_KEYS.map(key => (
            <Chip key={key} label={key} category={key} size="sm" />
          ))}
        </Row>
      </Specimen>
      <Specimen name="Badge">
        <Row>
          {TONES.map(tone => (
            <Badge key={tone} label={tone} tone={tone} />
          ))}
          {TONES.map(tone => (
            <Badge key={`${tone}-filled`} label={tone} tone={tone} filled />
          ))}
        </Row>
      </Specimen>
    </>
  )
}

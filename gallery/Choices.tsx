/*
 * Shows the controls for choosing one of several values, switching something on or off, and
 * scrolling through a long row. Each control is given its value and reports changes through a
 * setter, so the state here decides what is selected. Both segmented controls share one state and
 * move together.
 */
import { Chip, HScroller, Icon, OptionPicker, SegmentedControl, Toggle } from '@quorvex/ui'
import { useState } from 'react'
import { Specimen } from './Specimen'

const VIEWS = ['Games', 'Futures', 'Parlays', 'History', 'Rules', 'Groups', 'Friends', 'Archive']
/**
 * The counts grow by 4, from 0 for "Games" to 28 for "Archive", so that zero, one digit and two
 * digits can all be seen.
 */
const OPTIONS = VIEWS.map((label, index) => ({ value: label, label, count: index * 4 }))

export function Choices() {
  const [view, setView] = useState('Games')
  const [reason, setReason] = useState('friend')
  const [isOn, setIsOn] = useState(true)
  return (
    <>
      <Specimen name="Segmented control">
        <SegmentedControl options={OPTIONS.slice(0, 3)} value={view} onChange={setView} />
      </Specimen>
      <Specimen name="Segmented control, more than four">
        <SegmentedControl options={OPTIONS} value={view} onChange={setView} />
      </Specimen>
      <Days />
      <Specimen name="Option picker">
        <OptionPicker
          label="How did you find us?"
          value={reason}
          onChange={setReason}
          options={[
            { value: 'friend', label: 'A friend', description: 'Someone told me' },
            { value: 'search', label: 'Search', icon: <Icon name="search" /> },
            { value: 'else', label: 'Something else' },
          ]}
        />
      </Specimen>
      <Specimen name="Toggle">
        <Toggle label="Invite only" value={isOn} onChange={setIsOn} />
      </Specimen>
    </>
  )
}

const DAY_WIDTH = 72
/**
 * Numbered from 1, so day 1 has index 0. `Days` subtracts 1 again for the position.
 */
const DAYS = Array.from({ length: 40 }, (_, index) => index + 1)

/** Forty days, scrolled to the selected one. */
function Days() {
  const [chosen, setChosen] = useState(20)
  // Calculated, not measured, so each chip must keep exactly `DAY_WIDTH`. Day 20 starts at 19 × 80
  // = 1520.
  const position = { x: (chosen - 1) * (DAY_WIDTH + 8), width: DAY_WIDTH }
  return (
    <Specimen name="Horizontal scroller">
      <HScroller revealAt={position} testID="days">
        {DAYS.map(day => (
          <Chip
            key={day}
            label="Day"
            sublabel={String(day)}
            accessibilityLabel={`Day ${day}`}
            selected={day === chosen}
            onPress={() => setChosen(day)}
            style={{ width: DAY_WIDTH }}
          />
        ))}
      </HScroller>
    </Specimen>
  )
}

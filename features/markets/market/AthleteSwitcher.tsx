/*
 * Shows a button that unfolds a row of athlete chips, and reports the chosen id to the parent.
 * Whether the row is open is kept here, but the selection belongs to the parent and comes back
 * through `selected`.
 */
import { Button, Chip, Text, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { ChipRow } from './ChipRow'
import type { Subject } from './marketView'

type AthleteSwitcherProps = {
  athletes: Subject[]
  selected: Subject | undefined
  onSelect: (athleteId: string) => void
}

/** Lets the player switch to another athlete of the market. */
export function AthleteSwitcher({ athletes, selected, onSelect }: AthleteSwitcherProps) {
  const [isOpen, setIsOpen] = useState(false)
  // This return has to stay below useState, because hooks must run in the same order on each
  // render.
  if (athletes.length === 0) {
    return <Text color="textSecondary">No eligible players for this market.</Text>
  }
  return (
    <VStack gap="sm">
      <Button
        variant="secondary"
        title={isOpen ? 'Close' : `Switch player · ${athletes.length}`}
        rightIcon={isOpen ? 'x' : 'chevron-down'}
        aria-expanded={isOpen}
        onPress={() => setIsOpen(!isOpen)}
        style={{ alignSelf: 'flex-start' }}
      />
      {isOpen && (
        <ChipRow>
          {athletes.map(({ id, name }) => (
            <Chip
              key={id}
              label={name}
              selected={id === selected?.id}
              onPress={() => {
                onSelect(id)
                // Tapping the athlete who is already selected closes the row too.
                setIsOpen(false)
              }}
            />
          ))}
        </ChipRow>
      )}
    </VStack>
  )
}

/*
 * Offers the lines of a market as chips and reports the tapped one, while the parent keeps the
 * selection.
 */
import { formatLine } from '@quorvex/exchange/outcomes'
import { Chip, Text, VStack } from '@quorvex/ui'
import { ChipRow } from './ChipRow'

type LineChipsProps = {
  /**
   * Each number serves as the key of its chip, so the lines must be distinct.
   */
  lines: number[]
  /**
   * While this is undefined, no chip is highlighted. A line of 0 is a real line and can be
   * selected.
   */
  selected: number | undefined
  /** The lines of a point spread are shown with their sign. */
  isSpread: boolean
  onSelect: (line: number) => void
}

export function LineChips({ lines, selected, isSpread, onSelect }: LineChipsProps) {
  if (lines.length === 0) {
    return <Text color="textSecondary">No lines posted yet — tap a side to set one.</Text>
  }
  return (
    <VStack gap="sm">
      <Text variant="label" color="textSecondary">
        Line
      </Text>
      <ChipRow>
        {lines.map(line => (
          <Chip
            key={line}
            label={formatLine(line, isSpread)}
            selected={line === selected}
            onPress={() => onSelect(line)}
          />
        ))}
      </ChipRow>
    </VStack>
  )
}

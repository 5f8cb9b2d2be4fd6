/*
 * Lets the player set a price and, for some orders, a line, each in a cell with its own steppers.
 * The text is the source of truth: it is parsed on each render to judge it, and a step works out a
 * new entry from the current text and sends it through onChange. The caller stores the text and
 * decides which cell is selected.
 */
import { isOrderPrice } from '@quorvex/exchange/money'
import { formatOdds, isTypedInCents, oddsInputSpec, parseOddsToCents } from '@quorvex/exchange/odds'
import type { OddsFormat } from '@quorvex/frame/player'
import { Announced } from '@quorvex/platform/Announced'
import { HStack, Text, VStack } from '@quorvex/ui'
import { isTotal, lineOf, stepLine, stepPrice } from './entries'
import { NumberCell } from './NumberCell'

type Cell = {
  text: string
  onChange: (text: string) => void
  isSelected: boolean
  onSelect: () => void
}

type PriceCellsProps = {
  label: string
  price: Cell
  format: OddsFormat
  /** Set if the player also enters the point spread or the total that the order is for. */
  line?: Cell & { side: string }
  /** Whether the order may rest on the book at this price. The player then also sees the price in cents. */
  isLimit: boolean
}

/** The fields for the player's own price and, where needed, line. */
export function PriceCells({ label, price, format, line, isLimit }: PriceCellsProps) {
  const { placeholder, error } = oddsInputSpec(format)
  const cents = parseOddsToCents(price.text, format)
  const isValid = isOrderPrice(cents)
  // An empty field isn't a mistake, since the player may not have typed yet; the same holds for
  // the line.
  const isWrong = price.text !== '' && !isValid
  const isWrongLine = line !== undefined && line.text !== '' && lineOf(line.text) === undefined
  // For odds that aren't typed in cents, the caption at the end shows the price in cents that the
  // text was converted to. It is left out for orders that can't rest on the book and while the
  // price is invalid.
  return (
    <VStack gap="sm">
      <HStack align="flex-end">
        {line && <LineCell {...line} isInvalid={isWrongLine} />}
        <NumberCell
          {...price}
          label={label}
          placeholder={placeholder}
          isInvalid={isWrong}
          onStep={step => price.onChange(stepPrice(price.text, step, format))}
          lower="Lower the price one cent"
          raise="Raise the price one cent"
        />
      </HStack>
      {isWrong && <Mistake text={error} />}
      {isWrongLine && <Mistake text="Lines move in 0.5 increments." />}
      {isLimit && isValid && !isTypedInCents(format) && (
        <Text variant="caption" color="textSecondary" align="center">
          {`Rests at ${formatOdds(cents / 100, 'cents')} — orders sit on whole cents.`}
        </Text>
      )}
    </VStack>
  )
}

/**
 * The side decides the wording and is passed on to the step: a total has an unsigned placeholder,
 * a spread a signed one.
 */
function LineCell({ side, isInvalid, ...line }: Cell & { side: string; isInvalid: boolean }) {
  return (
    <NumberCell
      {...line}
      label={isTotal(side) ? 'Line · Total' : 'Line · Spread'}
      placeholder={isTotal(side) ? '47.5' : '−5.5'}
      isInvalid={isInvalid}
      onStep={step => line.onChange(stepLine(line.text, step, side))}
      lower="Lower the line by a half"
      raise="Raise the line by a half"
    />
  )
}

/**
 * Mounted only while there is a mistake to report, so unlike the value in NumberCell it isn't
 * marked as initially silent.
 */
function Mistake({ text }: { text: string }) {
  return (
    <Announced>
      <Text variant="caption" color="negative" align="center">
        {text}
      </Text>
    </Announced>
  )
}

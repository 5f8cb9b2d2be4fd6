/*
 * Renders the price cell of a ticket, preceded by a line cell when the caller passes `line`, with
 * any messages below them. The typed text belongs to the caller: each render parses it again to
 * decide what is invalid, and the step buttons compute new text from it and send that through the
 * same `onChange` as typing. Price and line are checked separately, so both errors can show at
 * once.
 */
import { isOrderPrice } from '@quorvex/exchange/money'
import {
  formatOdds,
  isWholeCentsFormat,
  oddsInputSpec,
  parseOddsToCents,
} from '@quorvex/exchange/odds'
import type { OddsFormat } from '@quorvex/frame/player'
import { Announced } from '@quorvex/platform/Announced'
import { HStack, Text, VStack } from '@quorvex/ui'
import { isTotalSide, parseLine, stepLine, stepPrice } from './entries'
import { NumberCell } from './NumberCell'

type FieldState = {
  text: string
  onChange: (text: string) => void
  isSelected: boolean
  onSelect: () => void
}

type PriceFieldsProps = {
  label: string
  price: FieldState
  format: OddsFormat
  /** Set if the player also enters the point spread or the total that the order is for. */
  line?: FieldState & { side: string }
  /** Whether the order may rest on the book at this price. The player then also sees the price in cents. */
  isLimit: boolean
}

/** The fields for the player's own price and, where needed, line. */
export function PriceFields({ label, price, format, line, isLimit }: PriceFieldsProps) {
  const { placeholder, error } = oddsInputSpec(format)
  const cents = parseOddsToCents(price.text, format)
  const isValid = isOrderPrice(cents)
  // An empty price is unfinished, not wrong, so it shows no error. The line below follows the same
  // rule.
  const isInvalidPrice = price.text !== '' && !isValid
  // For example, "-5.3" doubled is -10.6, which isn't whole, so `parseLine` returns undefined and
  // the error shows. "-5.5" doubled is -11 and passes.
  const isInvalidLine = line !== undefined && line.text !== '' && parseLine(line.text) === undefined
  return (
    <VStack gap="sm">
      <HStack align="flex-end">
        {line && <LineField {...line} isInvalid={isInvalidLine} />}
        <NumberCell
          {...price}
          label={label}
          placeholder={placeholder}
          isInvalid={isInvalidPrice}
          onStep={step => price.onChange(stepPrice(price.text, step, format))}
          lowerLabel="Lower the price one cent"
          raiseLabel="Raise the price one cent"
        />
      </HStack>
      {isInvalidPrice && <InputError text={error} />}
      {isInvalidLine && <InputError text="Lines move in 0.5 increments." />}
      {isLimit && isValid && !isWholeCentsFormat(format) && (
        <Text variant="caption" color="textSecondary" align="center">
          {`Rests at ${formatOdds(cents / 100, 'cents')} — orders sit on whole cents.`}
        </Text>
      )}
    </VStack>
  )
}

/**
 * `side` is taken out of the props because it only selects the label, the placeholder and the
 * lower limit of a step: `stepLine` stops at 0 for a total but lets a spread go negative.
 */
function LineField({
  side,
  isInvalid,
  ...line
}: FieldState & { side: string; isInvalid: boolean }) {
  return (
    <NumberCell
      {...line}
      label={isTotalSide(side) ? 'Line · Total' : 'Line · Spread'}
      placeholder={isTotalSide(side) ? '47.5' : '−5.5'}
      isInvalid={isInvalid}
      onStep={step => line.onChange(stepLine(line.text, step, side))}
      lowerLabel="Lower the line by a half"
      raiseLabel="Raise the line by a half"
    />
  )
}

function InputError({ text }: { text: string }) {
  return (
    <Announced>
      <Text variant="caption" color="negative" align="center">
        {text}
      </Text>
    </Announced>
  )
}

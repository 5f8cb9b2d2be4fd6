import { Text, type TextProps } from '@quorvex/ui'
import { formatAmericanAs, formatOdds } from './odds'
import { useOddsFormat } from './useOddsFormat'

type OddsTextProps = Omit<TextProps, 'children' | 'numeric'> & {
  /** A fraction of a dollar. */
  price?: number
  /** American odds. If they are given, `price` is ignored. */
  american?: number | null
  placeholder?: string
}

/** Shows a price in the odds format that the player chose. */
export function OddsText({ price, american, placeholder, ...text }: OddsTextProps) {
  const format = useOddsFormat()
  const options = { placeholder }
  return (
    <Text variant="num" numeric {...text}>
      {american === undefined || american === null
        ? formatOdds(price, format, options)
        : formatAmericanAs(american, format, options)}
    </Text>
  )
}

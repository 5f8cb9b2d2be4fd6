import { Text, type TextProps } from '@quorvex/ui'
import { formatAmericanAs, formatOdds } from './odds'
import { useOddsFormat } from './useOddsFormat'

type OddsTextProps = Omit<TextProps, 'children' | 'numeric'> & {
  /** A fraction of a dollar. */
  price?: number
  /** American odds, which win over a price. */
  american?: number | null
  placeholder?: string
}

/** A price as the player reads prices. */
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

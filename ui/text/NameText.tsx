import type { DimensionValue } from 'react-native'
import { Skeleton } from '../states/Skeleton'
import { Text, type TextProps } from './Text'

/** Stands for a name that is being looked up, also in the middle of a sentence. */
export const AWAITED_NAME = '…'

type NameTextProps = Omit<TextProps, 'children'> & {
  name: string
  /** The room that is kept for a name until it is known. */
  awaitedWidth?: DimensionValue
}

/** The name of a player or a contest. While it is being looked up, a bar stands in its place. */
export function NameText({ name, awaitedWidth = 96, ...textProps }: NameTextProps) {
  return name === AWAITED_NAME ? (
    <Skeleton.Text variant={textProps.variant} width={awaitedWidth} />
  ) : (
    <Text {...textProps}>{name}</Text>
  )
}

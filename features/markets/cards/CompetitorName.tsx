import { Text, useFittingFont } from '@quorvex/ui'

type CompetitorNameProps = {
  children: string
  /** The name shown above or below this one. Both get the same font size. */
  opponent?: string
}

/** A competitor's name, next to their prices. It takes at most two lines, and no word breaks in two. */
export function CompetitorName({ children, opponent = '' }: CompetitorNameProps) {
  const { onLayout, fontStyle } = useFittingFont(`${children} ${opponent}`, 'bodyMedium')
  return (
    <Text
      variant="bodyMedium"
      numberOfLines={2}
      onLayout={onLayout}
      style={[{ alignSelf: 'stretch', lineHeight: 19 }, fontStyle]}
    >
      {children}
    </Text>
  )
}

import { Text, useWholeWords } from '@quorvex/ui'

type CompetitorNameProps = {
  children: string
  /** Stands above or below it, in letters of the same size. */
  opponent?: string
}

/** Whose price stands beside it: two lines at most, and no word in two parts. */
export function CompetitorName({ children, opponent = '' }: CompetitorNameProps) {
  const { onLayout, letters } = useWholeWords(`${children} ${opponent}`, 'bodyMedium')
  return (
    <Text
      variant="bodyMedium"
      numberOfLines={2}
      onLayout={onLayout}
      style={[{ alignSelf: 'stretch', lineHeight: 19 }, letters]}
    >
      {children}
    </Text>
  )
}

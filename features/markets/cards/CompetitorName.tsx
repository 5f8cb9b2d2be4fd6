import { Text, useWholeWords } from '@quorvex/ui'

/** Whose price stands beside it: two lines at most, and no word in two parts. */
export function CompetitorName({ children }: { children: string }) {
  const { onLayout, letters } = useWholeWords(children, 'bodyMedium')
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

import { View, type ViewProps } from 'react-native'

export type PagerPageProps = ViewProps & { isCurrent: boolean }

/**
 * One of several pages side by side. The others are visible while the player swipes, but screen readers skip
 * them.
 */
export function PagerPage({ isCurrent, ...view }: PagerPageProps) {
  return <View aria-hidden={!isCurrent} {...view} />
}

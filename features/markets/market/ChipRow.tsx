/*
 * Lays out its children as one scrolling row on phones and tablets, and as wrapping rows with a
 * small gap on desktops.
 */
import { HScroller, spacing, useBreakpoint } from '@quorvex/ui'
import type { ReactNode } from 'react'
import { View } from 'react-native'

/** Chips that scroll horizontally, or wrap on desktops. */
export function ChipRow({ children }: { children: ReactNode }) {
  const { isDesktop } = useBreakpoint()
  if (!isDesktop) return <HScroller>{children}</HScroller>
  return <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm }}>{children}</View>
}

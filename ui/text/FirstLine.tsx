import type { ReactNode } from 'react'
import { useWindowDimensions, View } from 'react-native'
import { type TypographyKey, typography } from '../theme/tokens'

type FirstLineProps = {
  /** The variant of the text beside it. */
  of: TypographyKey
  children: ReactNode
}

/** Aligns an icon or badge with the first line of the text beside it, however many lines follow. */
export function FirstLine({ of, children }: FirstLineProps) {
  const { fontScale } = useWindowDimensions()
  const height = typography[of].lineHeight * fontScale
  return <View style={{ height, justifyContent: 'center' }}>{children}</View>
}

import { createContext, type ReactNode, use } from 'react'
import { type DimensionValue, type StyleProp, View, type ViewStyle } from 'react-native'
import { VStack } from '../layout/Box'
import { Pulse } from '../motion/Pulse'
import { useTheme } from '../theme/ThemeProvider'
import { radius, type TypographyKey, typography } from '../theme/tokens'

/**
 * Placeholders for content that is loading. They have its size, so that the layout doesn't jump when it
 * appears.
 */
export const Skeleton = { Text: SkeletonText, Box: SkeletonBox, Circle, List, Outline }

const IsAnimatedContext = createContext(false)

/** Animates all placeholders in it together, because phones are slow to start an animation for each. */
function Outline({ children }: { children: ReactNode }) {
  return (
    <Pulse>
      <IsAnimatedContext value>{children}</IsAnimatedContext>
    </Pulse>
  )
}

type ShapeProps = { style?: StyleProp<ViewStyle> }

function usePlaceholder() {
  const { colors } = useTheme().theme
  return {
    Placeholder: use(IsAnimatedContext) ? View : Pulse,
    look: { backgroundColor: colors.surfaceMuted },
  }
}

type SkeletonTextProps = ShapeProps & { variant?: TypographyKey; width?: DimensionValue }

/** As high as one line of text. The bar itself is lower, like the letters of a line. */
function SkeletonText({ variant = 'body', width = '60%', style }: SkeletonTextProps) {
  const { Placeholder, look } = usePlaceholder()
  const { fontSize, lineHeight } = typography[variant]
  const height = Math.round(fontSize * 0.72)
  const marginVertical = (lineHeight - height) / 2
  return (
    <Placeholder
      style={[
        look,
        // In a link, browsers lay out the placeholder like a letter, with extra space below it, unless it has
        // `display: flex`.
        { display: 'flex', height, width, marginVertical, borderRadius: radius.xs },
        style,
      ]}
    />
  )
}

type SkeletonBoxProps = ShapeProps & {
  height?: DimensionValue
  width?: DimensionValue
  radius?: number
}

function SkeletonBox({
  height = 64,
  width = '100%',
  radius: corners = radius.lg,
  style,
}: SkeletonBoxProps) {
  const { Placeholder, look } = usePlaceholder()
  return <Placeholder style={[look, { height, width, borderRadius: corners }, style]} />
}

function Circle({ size = 32, style }: ShapeProps & { size?: number }) {
  const { Placeholder, look } = usePlaceholder()
  const round = { width: size, height: size, borderRadius: size / 2 }
  return <Placeholder style={[look, round, style]} />
}

type ListProps = { count?: number; height?: number; gap?: number }

function List({ count = 5, height = 72, gap = 12 }: ListProps) {
  return (
    <VStack style={{ gap }}>
      {Array.from({ length: count }, (_, index) => (
        <SkeletonBox key={index} height={height} />
      ))}
    </VStack>
  )
}

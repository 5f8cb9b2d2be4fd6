import { createContext, type ReactNode, use } from 'react'
import { type DimensionValue, type StyleProp, View, type ViewStyle } from 'react-native'
import { VStack } from '../layout/Box'
import { Pulse } from '../motion/Pulse'
import { useTheme } from '../theme/ThemeProvider'
import { radius, type TypographyKey, typography } from '../theme/tokens'

/** Placeholders that stand where content will, so that nothing jumps when it comes. */
export const Skeleton = { Text: SkeletonText, Box: SkeletonBox, Circle, List, Outline }

const BreathesAround = createContext(false)

/** Several placeholders that breathe as one: phones are slow to set each of them in motion. */
function Outline({ children }: { children: ReactNode }) {
  return (
    <Pulse>
      <BreathesAround value>{children}</BreathesAround>
    </Pulse>
  )
}

type ShapeProps = { style?: StyleProp<ViewStyle> }

function usePlaceholder() {
  const { colors } = useTheme().theme
  return {
    Placeholder: use(BreathesAround) ? View : Pulse,
    look: { backgroundColor: colors.surfaceMuted },
  }
}

type SkeletonTextProps = ShapeProps & { variant?: TypographyKey; width?: DimensionValue }

/** Takes exactly the height of one line, though letters fill only a part of it. */
function SkeletonText({ variant = 'body', width = '60%', style }: SkeletonTextProps) {
  const { Placeholder, look } = usePlaceholder()
  const { fontSize, lineHeight } = typography[variant]
  const height = Math.round(fontSize * 0.72)
  const marginVertical = (lineHeight - height) / 2
  return (
    <Placeholder
      style={[
        look,
        // `flex`: in a link a browser would take it for a letter, and keep room for descenders below it.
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

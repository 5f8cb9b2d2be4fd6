/*
 * Draws one mark in two ways: bare in a theme colour, or white on a dark tile. Both use a box of
 * 120 units, so a new size scales the shapes without changing their coordinates.
 */
import { View } from 'react-native'
import { G, Path, Rect, Svg } from 'react-native-svg'
import { useTheme } from '../theme/ThemeProvider'
import { type ThemeColor, themeColor } from '../theme/themeColor'

/** A letter Q: a ring whose last quarter has become two squares that lead outwards, like a moving price. */
const MARK = [
  'M49 5V31A18 18 0 0 0 31 49H5A44 44 0 0 1 49 5Z',
  'M57 5A44 44 0 0 1 101 49H75A18 18 0 0 0 57 31Z',
  'M5 57H31A18 18 0 0 0 49 75V101A44 44 0 0 1 5 57Z',
  'M60 60H84V84H60Z',
  'M90 90H114V114H90Z',
]

/**
 * Doesn't follow the theme, unlike the colour of `Logo`.
 */
const TILE_COLOR = '#14243F'

type LogoProps = { size?: number; color?: ThemeColor; testID?: string }

export function Logo({ size = 28, color = 'text', testID }: LogoProps) {
  const { theme } = useTheme()
  return (
    <Svg width={size} height={size} viewBox="0 0 120 120" testID={testID}>
      <Mark color={themeColor(theme, color)} />
    </Svg>
  )
}

/**
 * The transform shrinks the mark about the centre (60, 60): x = 5 moves to 60 - 55 × 0.78 = 17.1.
 */
export function LogoTile({ size = 96 }: { size?: number }) {
  return (
    <View role="img" aria-label="Quorvex" style={{ width: size, height: size }}>
      <Svg width={size} height={size} viewBox="0 0 120 120">
        <Rect width={120} height={120} rx={27.6} fill={TILE_COLOR} />
        <G transform="translate(60 60) scale(0.78) translate(-60 -60)">
          <Mark color="#FFFFFF" />
        </G>
      </Svg>
    </View>
  )
}

/**
 * The path strings are also the keys, so no two shapes may be equal.
 */
function Mark({ color }: { color: string }) {
  return MARK.map(shape => <Path key={shape} d={shape} fill={color} />)
}

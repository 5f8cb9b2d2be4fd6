import type { SVGProps } from 'react'

/** Replaces the `Svg` of `react-native-svg`. Browsers support these elements themselves. */
export function Svg({ testID, ...props }: SVGProps<SVGSVGElement> & { testID?: string }) {
  return <svg data-testid={testID} {...props} />
}

export const G = 'g'
export const Path = 'path'
export const Rect = 'rect'
export const Circle = 'circle'
export const Line = 'line'
export const Defs = 'defs'
export const LinearGradient = 'linearGradient'
export const Stop = 'stop'

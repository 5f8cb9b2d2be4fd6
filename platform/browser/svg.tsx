import type { SVGProps } from 'react'

/** Browsers draw these by themselves: no library stands between. */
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

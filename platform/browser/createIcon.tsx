import { createElement, type SVGProps } from 'react'

type IconData = { node: [shape: string, attributes: Record<string, string>][] }

type IconProps = { size: number; color: string; strokeWidth: number }

/** Creates the component of an outline icon from its shapes. Replaces the icon library's own function. */
export default function createIcon({ node }: IconData) {
  // biome-ignore lint/correctness/noComponentHookFactories: called only once for each icon
  return function OutlineGlyph({ size, color, strokeWidth }: IconProps) {
    const look: SVGProps<SVGSVGElement> = {
      fill: 'none',
      stroke: color,
      strokeWidth,
      strokeLinecap: 'round',
      strokeLinejoin: 'round',
    }
    return (
      <svg aria-hidden width={size} height={size} viewBox="0 0 24 24" {...look}>
        {node.map(([shape, attributes]) => createElement(shape, attributes))}
      </svg>
    )
  }
}

/*
 * Draws a round background with its content in the middle; the radius follows the size, so a size
 * of 56 gives 28.
 */
import { Box } from '@quorvex/ui'
import type { ReactNode } from 'react'

type TileProps = { size?: number; color: string; children: ReactNode }

/** The coloured circle behind a payment method's icon. */
export function Tile({ size = 40, color, children }: TileProps) {
  return (
    <Box
      align="center"
      justify="center"
      style={{ width: size, height: size, borderRadius: size / 2, backgroundColor: color }}
    >
      {children}
    </Box>
  )
}

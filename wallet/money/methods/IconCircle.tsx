/*
 * Centres an icon in a square box whose corner radius is half its size: 40 wide gives a radius of
 * 20, a circle.
 */
import { Box } from '@quorvex/ui'
import type { ReactNode } from 'react'

type IconCircleProps = { size?: number; color: string; children: ReactNode }

/** The coloured circle behind a payment method's icon. */
export function IconCircle({ size = 40, color, children }: IconCircleProps) {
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

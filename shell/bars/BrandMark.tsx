/*
 * Keeps the logo's size and colour the same in both bars.
 */
import { Logo } from '@quorvex/ui'

export function BrandMark() {
  return <Logo size={30} color="text" />
}

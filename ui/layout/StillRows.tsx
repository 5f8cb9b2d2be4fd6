import { MOVED_MS } from '@quorvex/platform/pressPlace'
import { useEffect, useState } from 'react'
import { type BoxProps, VStack } from './Box'

type StillRowsProps = BoxProps & {
  /** What tells the rows apart, in their order. */
  ids: (string | number)[]
}

/**
 * For rows that are answered in one press. When one comes, goes or changes places, none takes a press for a
 * moment: it was meant for what stood there.
 */
export function StillRows({ ids, style, ...stack }: StillRowsProps) {
  const order = ids.join()
  const [seen, setSeen] = useState(order)
  useEffect(() => {
    const timer = setTimeout(() => setSeen(order), MOVED_MS)
    return () => clearTimeout(timer)
  }, [order])
  return <VStack {...stack} style={[style, order !== seen && { pointerEvents: 'none' }]} />
}

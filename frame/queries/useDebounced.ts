import { useEffect, useState } from 'react'

/**
 * Returns the value once it hasn't changed for a while, so that typing sends one
 * request and not one for each key.
 */
export function useDebounced<Value>(value: Value, restMs: number): Value {
  const [rested, setRested] = useState(value)
  useEffect(() => {
    const timer = setTimeout(() => setRested(value), restMs)
    return () => clearTimeout(timer)
  }, [value, restMs])
  return rested
}

import { useEffect, useState } from 'react'

/**
 * Returns the value once it hasn't changed for a while, so that typing sends one
 * request and not one for each key.
 */
export function useDebounced<Value>(value: Value, delayMs: number): Value {
  const [debounced, setDebounced] = useState(value)
  useEffect(() => {
    const timer = setTimeout(() => setDebounced(value), delayMs)
    return () => clearTimeout(timer)
  }, [value, delayMs])
  return debounced
}

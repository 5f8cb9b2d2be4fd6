import { replaceEqualDeep } from '@tanstack/react-query'
import { useState } from 'react'

/** The value, but the one of before for as long as the new one says the same: what it feeds can rest. */
export function useSteady<Value>(value: Value): Value {
  const [steady, setSteady] = useState(value)
  const next = replaceEqualDeep(steady, value)
  if (next !== steady) setSteady(next)
  return next
}

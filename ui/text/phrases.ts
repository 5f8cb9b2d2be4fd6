import { Children, type ReactNode } from 'react'

const DOT = /\s*·\s*/

/** Whether a line says several things with dots between them: "Z 10.00 at stake · Z 16.62 to win". */
export function hasDots(children: ReactNode): boolean {
  if (typeof children === 'string') return children.includes('·')
  return Array.isArray(children) && children.some(hasDots)
}

/** What stands between the dots: texts, and whatever else was set among them. */
export function phrasesOf(children: ReactNode): ReactNode[][] {
  const phrases: ReactNode[][] = [[]]
  const add = (node: ReactNode) => phrases.at(-1)?.push(node)
  for (const node of Children.toArray(children)) {
    if (typeof node !== 'string') {
      add(node)
      continue
    }
    const [first, ...others] = node.split(DOT)
    add(first)
    for (const other of others) phrases.push([other])
  }
  return phrases
}

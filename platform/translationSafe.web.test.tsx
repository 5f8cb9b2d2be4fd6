/** @jest-environment jsdom */
import { act, type PropsWithChildren, type ReactNode } from 'react'
import { createRoot } from 'react-dom/client'
import { translationSafe } from './translationSafe.web'

const page = document.createElement('div')

/** Replaces each text node by an element, as browsers do when they translate a page. */
function translate() {
  const walker = document.createTreeWalker(page, NodeFilter.SHOW_TEXT)
  const texts: Text[] = []
  while (walker.nextNode()) texts.push(walker.currentNode as Text)
  for (const text of texts) {
    const replacement = document.createElement('font')
    text.replaceWith(replacement)
    // Only the characters move into the new element. The text node that React knows is no longer
    // on the page.
    replacement.append(text.data)
  }
}

const Text = ({ children }: PropsWithChildren) => <p>{translationSafe(children)}</p>

test.each<[string, (figure: number) => ReactNode]>([
  ['a number next to its unit', figure => <Text>Total {figure}¢</Text>],
  [
    'a number next to an element',
    figure => (
      <Text>
        Total <br /> {figure}
      </Text>
    ),
  ],
  [
    'a text with parts that appear and disappear',
    figure => (
      <Text>
        {`${figure} pos`}
        {figure > 0 && (
          <>
            {' · '}
            <br />
          </>
        )}
      </Text>
    ),
  ],
])('after the browser has translated the page, %s still updates', (_what, renderText) => {
  const root = createRoot(page)
  // From 1 to 2 only the figure changes. At 0, the dot and the line break of the last case
  // disappear, and at 3 they return, each time on a page translated since the last render.
  for (const figure of [1, 2, 0, 3]) {
    act(() => root.render(renderText(figure)))
    // Had React written to a text node that `translate` took out, the page would still show the
    // previous figure.
    expect(page.textContent).toContain(`${figure}`)
    translate()
  }
  // The cases share `page`, so each has to leave it empty for the next one's root.
  act(() => root.unmount())
})

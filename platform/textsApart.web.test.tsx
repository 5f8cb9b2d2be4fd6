/** @jest-environment jsdom */
import { act, type PropsWithChildren, type ReactNode } from 'react'
import { createRoot } from 'react-dom/client'
import { textsApart } from './textsApart.web'

const page = document.createElement('div')

/** Replaces each text node by an element, as browsers do when they translate a page. */
function translate() {
  const walker = document.createTreeWalker(page, NodeFilter.SHOW_TEXT)
  const texts: Text[] = []
  // Collects all texts before replacing any, because the walker can't go on from a node that has
  // left the page.
  while (walker.nextNode()) texts.push(walker.currentNode as Text)
  for (const text of texts) {
    const theirs = document.createElement('font')
    text.replaceWith(theirs)
    theirs.append(text.data)
  }
}

/**
 * JSX passes `Total {figure}¢` as three children, "Total ", 1 and "¢", which are joined to the
 * single text "Total 1¢".
 */
const Text = ({ children }: PropsWithChildren) => <p>{textsApart(children)}</p>

test.each<[string, (figure: number) => ReactNode]>([
  ['a figure beside its unit', figure => <Text>Total {figure}¢</Text>],
  [
    'a figure beside an element',
    figure => (
      <Text>
        Total <br /> {figure}
      </Text>
    ),
  ],
  [
    'what comes and goes',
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
])('translated, %s still follows', (_what, draw) => {
  const root = createRoot(page)
  // At 0, the last case has no element left, so its spans give way to the plain text "0 pos"; 3
  // brings them back.
  for (const figure of [1, 2, 0, 3]) {
    act(() => root.render(draw(figure)))
    expect(page.textContent).toContain(`${figure}`)
    // Comes after the check, so that the next figure meets a translated page.
    translate()
  }
  act(() => root.unmount())
})

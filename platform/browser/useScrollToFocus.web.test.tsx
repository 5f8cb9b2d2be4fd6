/** @jest-environment jsdom */
import { act, create } from 'react-test-renderer'
import { useScrollToFocus } from './useScrollToFocus'

function ScrollToFocus() {
  useScrollToFocus()
  return null
}

test('a key that moves the focus scrolls to a control, but not to a panel that still slides in', async () => {
  const scrollIntoView = jest.fn()
  HTMLElement.prototype.scrollIntoView = scrollIntoView
  // `isCovered` calls this, and jsdom lacks it. Null counts as not covered, so each scroll stops
  // after the first position.
  document.elementFromPoint = () => null
  document.body.innerHTML = '<button></button><div tabindex="-1"></div>'
  act(() => {
    create(<ScrollToFocus />)
  })
  const pressAndFocus = async (selector: string) => {
    // The key comes before the focus, because the handler compares the focus at this moment with
    // that of the next frame.
    document.body.dispatchEvent(new KeyboardEvent('keydown', { bubbles: true }))
    document.querySelector<HTMLElement>(selector)?.focus()
    await new Promise(requestAnimationFrame)
    return scrollIntoView.mock.calls.length
  }
  expect(await pressAndFocus('button')).toBe(1)
  // The count is cumulative, so a second 1 means that the div, whose `tabIndex` is negative,
  // caused no scroll.
  expect(await pressAndFocus('div')).toBe(1)
})

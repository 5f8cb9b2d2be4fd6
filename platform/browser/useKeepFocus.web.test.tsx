/** @jest-environment jsdom */
import { act, create, type ReactTestRenderer } from 'react-test-renderer'
import { focusNewField, useKeepFocus } from './useKeepFocus'

/**
 * A hook needs a component to run in. This one renders null, so the tests alone decide what the
 * document contains.
 */
function KeepFocus() {
  useKeepFocus()
  return null
}

/** Presses a step's button with Enter, and replaces the button by the next step's field. Returns the field. */
function openNextStep() {
  document.body.innerHTML = '<button>Back</button><button>Continue</button>'
  const button = document.querySelectorAll('button')[1]
  window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Tab' }))
  button?.focus()
  window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }))
  // Removing the focused button hands the focus back to the body, which is why the tests compare
  // with `document.body` while a field still waits.
  button?.remove()
  const field = document.body.appendChild(document.createElement('input'))
  focusNewField(() => field.focus())
  return field
}

let renderer: ReactTestRenderer
beforeEach(() => {
  // Must come before the hook is mounted, so that its delays run on the clock that the tests
  // advance by hand.
  jest.useFakeTimers()
  // There is no layout in jsdom, so make every element count as visible.
  HTMLElement.prototype.getClientRects = () => [{}] as unknown as DOMRectList
  HTMLElement.prototype.scrollIntoView = () => undefined
  document.elementFromPoint = () => null
  act(() => {
    renderer = create(<KeepFocus />)
  })
})
afterEach(() => {
  act(() => renderer.unmount())
  jest.useRealTimers()
})

test('after a key press, the field of the next step gets the focus with a delay for screen readers, or with the next key', async () => {
  const late = openNextStep()
  // Until then, nothing else gets the focus, because screen readers would read it out.
  await jest.advanceTimersByTimeAsync(100)
  expect(document.activeElement).toBe(document.body)
  await jest.advanceTimersByTimeAsync(1_000)
  // The field was still waiting after 100 ms and has the focus by 1,100 ms, so the delay ends
  // between the two.
  expect(document.activeElement).toBe(late)

  const typedInto = openNextStep()
  // The player meant this second Enter for the button.
  const again = new KeyboardEvent('keydown', { key: 'Enter', cancelable: true })
  window.dispatchEvent(again)
  // `defaultPrevented` can only turn true because the event is cancelable. The repeated Enter is
  // swallowed and leaves the focus alone, while the `b` after it moves the focus at once, without
  // any time passing.
  expect([again.defaultPrevented, document.activeElement]).toEqual([true, document.body])
  window.dispatchEvent(new KeyboardEvent('keydown', { key: 'b' }))
  expect(document.activeElement).toBe(typedInto)
})

test('a field gets no focus while the player is already typing, because it would only receive half of the text', async () => {
  const field = openNextStep()
  // The player starts to type before the field appears.
  const type = (key: string) => window.dispatchEvent(new KeyboardEvent('keydown', { key }))
  type('a')
  field.remove()
  const late = document.body.appendChild(document.createElement('input'))
  focusNewField(() => late.focus())
  type('b')
  await jest.advanceTimersByTimeAsync(300)
  type('c')
  expect(document.activeElement).toBe(document.body)
  // `c` came 300 ms after `b`, and the field still had to wait. Another 500 ms without a key are
  // enough for it to get the focus.
  await jest.advanceTimersByTimeAsync(500)
  expect(document.activeElement).toBe(late)
})

test('a step without a field focuses its heading, and "Back" focuses the control that had the focus before', async () => {
  document.body.innerHTML =
    '<main><h1 data-page-name>Markets</h1><a href="/">View game</a></main>' +
    '<main><h1 data-page-name>Your profile</h1><button>Later</button><div><h1>Password</h1><input></div></main>'
  const [markets, profile] = document.querySelectorAll('main')
  const press = (key: string) => window.dispatchEvent(new KeyboardEvent('keydown', { key }))
  press('Tab')
  markets?.querySelector('a')?.focus()
  press('Enter')
  profile?.querySelector('input')?.focus()
  press('Enter')
  const step = profile?.querySelector('div')
  // This also removes the focused input. The new step's own heading gets the focus then, not the
  // page's heading `Your profile` or the `Finish` button.
  if (step) step.innerHTML = '<h1>How did you find us?</h1><button>Finish</button>'
  await jest.advanceTimersByTimeAsync(10)
  expect(document.activeElement?.textContent).toBe('How did you find us?')

  profile?.querySelector('button')?.focus()
  window.dispatchEvent(new PopStateEvent('popstate'))
  // The page disappears only after `popstate`, and takes the focused `Later` button with it. The
  // focus returns to the link on which Enter was pressed, not to the heading `Markets`.
  profile?.remove()
  await jest.advanceTimersByTimeAsync(10)
  expect(document.activeElement?.textContent).toBe('View game')
})

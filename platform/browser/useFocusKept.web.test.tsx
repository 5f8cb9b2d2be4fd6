/** @jest-environment jsdom */
import { act, create, type ReactTestRenderer } from 'react-test-renderer'
import { focusArrived, useFocusKept } from './useFocusKept'

function Kept() {
  useFocusKept()
  return null
}

/** A step whose button is pressed by key gives way to the next, which has a field. */
function goOnByKey() {
  document.body.innerHTML = '<button>Back</button><button>Continue</button>'
  const button = document.querySelectorAll('button')[1]
  window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Tab' }))
  button?.focus()
  window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }))
  button?.remove()
  const field = document.body.appendChild(document.createElement('input'))
  focusArrived(() => field.focus())
  return field
}

let kept: ReactTestRenderer
beforeEach(() => {
  jest.useFakeTimers()
  // Drawn, as far as Tab is concerned.
  HTMLElement.prototype.getClientRects = () => [{}] as unknown as DOMRectList
  act(() => {
    kept = create(<Kept />)
  })
})
afterEach(() => {
  act(() => kept.unmount())
  jest.useRealTimers()
})

test('a field that comes by key takes the focus once readers have found the old place gone, or with the next key', async () => {
  const late = goOnByKey()
  // Nor does anything else take it meanwhile: it would be read aloud.
  await jest.advanceTimersByTimeAsync(100)
  expect(document.activeElement).toBe(document.body)
  await jest.advanceTimersByTimeAsync(1_000)
  expect(document.activeElement).toBe(late)

  const typedInto = goOnByKey()
  // An impatient one is none: it was meant for the button.
  const again = new KeyboardEvent('keydown', { key: 'Enter', cancelable: true })
  window.dispatchEvent(again)
  expect([again.defaultPrevented, document.activeElement]).toEqual([true, document.body])
  window.dispatchEvent(new KeyboardEvent('keydown', { key: 'b' }))
  expect(document.activeElement).toBe(typedInto)
})

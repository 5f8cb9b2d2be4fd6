/*
 * Feeds the scroller made-up widths and scroll positions, then counts its fades or watches its
 * calls to `scrollTo`. `renderStrip` has to come first, because the strip shows no fades until it
 * has been measured.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { ScrollView, Text } from 'react-native'
import { ThemeProvider } from '../theme/ThemeProvider'
import { HScroller } from './HScroller'

const VISIBLE = 300
/** The padding that the strip adds after its content until it is scrolled to the end. */
const END_PADDING = 24

function renderStrip(contentWidth: number, revealAt?: { x: number; width: number }) {
  render(
    <HScroller testID="strip" revealAt={revealAt}>
      <Text>Football</Text>
    </HScroller>,
    { wrapper: ThemeProvider },
  )
  // The platform reports both widths in one step.
  act(() => {
    // The visible width is still 0 here, so the strip only stores the content width. The layout
    // event then updates the fades and scrolls to the target.
    fireEvent(scroller(), 'contentSizeChange', contentWidth, 44)
    fireEvent(screen.getByTestId('strip'), 'layout', {
      nativeEvent: { layout: { width: VISIBLE } },
    })
  })
}

const scroller = () => screen.UNSAFE_getByType(ScrollView)
const scrollTo = (x: number) =>
  fireEvent.scroll(scroller(), { nativeEvent: { contentOffset: { x, y: 0 } } })
/** The scroller itself is the first child, the fades follow. */
const fades = () => screen.getByTestId('strip').children.length - 1

test('a strip fades only at the ends where it hides more content', () => {
  renderStrip(1_000)
  expect(fades()).toBe(1)
  scrollTo(400)
  expect(fades()).toBe(2)
  // The furthest position: 1000 + 24 - 300 = 724.
  scrollTo(1_000 + END_PADDING - VISIBLE)
  expect(fades()).toBe(1)
})

test('a strip whose content fits has no fades', () => {
  // One pixel too wide still counts as fitting, which allows for rounding.
  renderStrip(VISIBLE + 1)
  expect(fades()).toBe(0)
})

test('a strip scrolls its target to the middle, but not again while the player scrolls', () => {
  const scrollToSpy = jest.spyOn(ScrollView.prototype, 'scrollTo')
  renderStrip(1_000, { x: 600, width: 40 })
  // The target's middle is 600 + 40 / 2 = 620. Half of the visible 300 before that is 470.
  expect(scrollToSpy).toHaveBeenLastCalledWith({ x: 470, animated: false })

  scrollToSpy.mockClear()
  // The padding appears, and disappears again at the end. Without it, the content is 1000 wide
  // both times, so the strip must stay where the player left it.
  fireEvent(scroller(), 'contentSizeChange', 1_000 + END_PADDING, 44)
  scrollTo(1_000 + END_PADDING - VISIBLE)
  fireEvent(scroller(), 'contentSizeChange', 1_000, 44)
  expect(scrollToSpy).not.toHaveBeenCalled()
})

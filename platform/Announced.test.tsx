/*
 * Checks, for urgent and for polite content, that the region is silent when first rendered and
 * gets its politeness once time has passed.
 */
import { act, render, screen } from '@testing-library/react-native'
import { Text } from 'react-native'
import { Announced } from './Announced'

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

test.each([
  ['an error message', true, 'assertive'],
  ['a confirmation', false, 'polite'],
])(
  '%s becomes a live region only after it has appeared on the screen',
  (content, urgent, politeness) => {
    render(
      <Announced urgent={urgent} testID="region">
        <Text>{content}</Text>
      </Announced>,
    )
    const region = screen.getByTestId('region')
    // Android announces nothing if the region is live from the start.
    expect(region.props).toMatchObject({ 'aria-live': 'off', collapsable: false })
    // Well past the 100 ms that `Announced` waits. `act` applies the state change before the next
    // check.
    act(() => jest.advanceTimersByTime(500))
    // `region` reads its current props, so it needn't be queried again.
    expect(region.props['aria-live']).toBe(politeness)
  },
)

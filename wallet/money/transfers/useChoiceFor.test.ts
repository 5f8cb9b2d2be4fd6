/*
 * Checks that useChoiceFor and useNewcomer tie what they remember to one card, by rendering both
 * with the same card and then changing it.
 */
import { act, renderHook } from '@testing-library/react-native'
import { useChoiceFor } from './useChoiceFor'
import { useNewcomer } from './useNewcomer'

test('what was typed for one card, or added for it, is not sent with the next', async () => {
  const { result, rerender } = renderHook(
    ({ card, addresses }: { card: string; addresses: string[] }) => ({
      code: useChoiceFor<string>(card),
      added: useNewcomer(addresses, card),
    }),
    { initialProps: { card: '1', addresses: ['home'] } },
  )
  await act(async () => {
    // Called while only 'home' exists, so that 'office' counts as new after the next render.
    result.current.code[1]('123')
    result.current.added.await()
  })
  rerender({ card: '1', addresses: ['home', 'office'] })
  expect([result.current.code[0], result.current.added.id]).toEqual(['123', 'office'])
  // The stored values still belong to card '1', so both hooks return undefined for card '2'.
  rerender({ card: '2', addresses: ['home', 'office'] })
  expect([result.current.code[0], result.current.added.id]).toEqual([undefined, undefined])
})

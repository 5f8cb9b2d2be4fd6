import { act, renderHook } from '@testing-library/react-native'
import { createElement, type ReactNode } from 'react'
import { createStore } from 'zustand'
import { ApiContext, NOT_STARTED } from './session'
import { endsWithTurn, takeTurn, useTurn } from './turns'

test.each([
  ['ends when another player signs in', ['ann', undefined, 'bob'], true],
  ['ends when another player takes over at once', ['ann', 'bob'], true],
  ['waits for the player who comes back', ['ann', undefined, 'ann'], false],
  ['stays with the visitor who signs in', [undefined, 'bob'], false],
  ['ends with the visitor who signed in', [undefined, 'ann', undefined, 'bob'], true],
])('what was begun %s', (_promise, [first, ...next], ends) => {
  let playerId = first
  const wrapper = ({ children }: { children: ReactNode }) =>
    createElement(ApiContext, { value: { ...NOT_STARTED, playerId } }, children)
  const store = createStore(() => ({ text: '', drafts: 0 }))
  endsWithTurn(store, { made: ({ text }) => text })
  takeTurn(first)
  store.setState({ text: 'begun' })
  const turn = renderHook(useTurn, { wrapper })
  const before = turn.result.current
  for (playerId of next) {
    act(() => takeTurn(playerId))
    turn.rerender({})
    // As closing forms do, whoever is there.
    store.setState(({ drafts }) => ({ drafts: drafts + 1 }))
  }
  expect(turn.result.current !== before).toBe(ends)
  expect(store.getState().text).toBe(ends ? '' : 'begun')
})

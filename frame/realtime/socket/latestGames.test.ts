/*
 * Runs the worker's code in the test itself: with `self` and `postMessage` replaced, whatever the
 * page would be told collects in `told`.
 */
import { besideThePage } from './besideThePage'
import { FakeWebSocket } from './fakeWebSocket'
import { latestGames } from './latestGames'

test('of a busy game the page is told the latest at a rhythm, and of all else at once', () => {
  jest.useFakeTimers()
  FakeWebSocket.install()
  const told: unknown[] = []
  const worker = { onmessage: (_event: { data: string }) => {} }
  const postMessage = (news: string | string[]) => told.push(news)
  Object.assign(globalThis, { self: worker, postMessage })
  besideThePage(latestGames, 250)
  worker.onmessage({ data: 'ws://service' })

  const push = (contest_id: string, version: number) => {
    // `latestGames` matches the start of the text, so field order matters.
    const message = { type: 'V2_CONTEST_UPDATE', contest_id, contest_type: 'team', version }
    FakeWebSocket.latest.push(message)
    return JSON.stringify(message)
  }
  const news = () => told.splice(0)

  const first = push('5', 1)
  expect(news()).toEqual([[first]])
  push('5', 2)
  push('6', 3)
  // Version 4 replaces version 2 in its place, so game 5 still precedes 6.
  const latest = [push('5', 4), push('6', 5)]
  FakeWebSocket.latest.push({ type: 'V2_BALANCE_UPDATE' })
  expect(news()).toEqual([['{"type":"V2_BALANCE_UPDATE"}']])
  jest.advanceTimersByTime(250)
  expect(news()).toEqual([latest])

  // With nothing waiting, this interval ends the rest, so version 6 isn't held back.
  jest.advanceTimersByTime(250)
  const later = push('5', 6)
  expect(news()).toEqual([[later]])
})

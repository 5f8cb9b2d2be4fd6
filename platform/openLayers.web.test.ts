/** @jest-environment jsdom */
import { openLayers } from './openLayers.web'

/** The browser tells of each step once it is there. */
const arrive = () => new Promise(resolve => setTimeout(resolve, 50))

test('a browser that takes its time is one step back at last, though the router has stopped waiting', async () => {
  openLayers.begin()
  const { history, location } = window
  for (const page of ['board', 'game', 'book']) history.pushState({ id: page }, '', `/${page}`)
  // `go` only takes effect later, so the next line still rewrites the entry of "book".
  history.go(-1)
  history.replaceState({ id: 'book' }, '', '/game')
  await arrive()
  // Both entries now have the URL /game, so only the id in the state tells them apart.
  expect([location.pathname, history.state.id]).toEqual(['/game', 'game'])
  history.back()
  await arrive()
  expect(location.pathname).toBe('/board')
})

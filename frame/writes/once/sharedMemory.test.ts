/*
 * Checks that a kept write stays in the memory until its end is told, and that one given up untold
 * is handed over once, to its own player.
 */
import { changeMemory, keepWrite, takeLeftBehind } from './sharedMemory'

/** All that is under way on the device; nothing there takes time. */
const rest = async () => {
  for (let turn = 0; turn < 20; turn++) await new Promise(setImmediate)
}

const kept = async () => {
  await rest()
  return changeMemory(({ unanswered }) => unanswered.map(({ trail }) => trail))
}

test('a write is kept until its end is told, and told by one tab alone', async () => {
  const left: string[] = []
  const lookAs = async (playerId: string) => {
    await takeLeftBehind(playerId, async ({ id }) => {
      left.push(id)
      return { isTold: true }
    })
    await rest()
  }
  const keep = (id: string) =>
    keepWrite({ id, playerId: '7', kind: 'buy', trail: id, leftAt: 0, leftAtThere: 0 })
  const [answer, signOut] = [keep('answered'), keep('signed out')]
  expect(await kept()).toEqual(['answered', 'signed out'])
  // The tab that sent them is still at it.
  await lookAs('7')
  // Both locks are held until the writes end, so nothing is handed over yet.
  expect(left).toEqual([])

  answer(true)
  // False frees the lock but leaves the write in the memory for the next look.
  signOut(false)
  expect(await kept()).toEqual(['signed out'])
  await lookAs('8')
  await lookAs('7')
  await lookAs('7')
  expect(left).toEqual(['signed out'])
})

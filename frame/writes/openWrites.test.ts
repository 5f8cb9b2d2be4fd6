/*
 * Checks how open writes are kept on the device, going through the real `storage` module. All
 * players share one entry under `openWrites`, so the tests cover whose writes it holds, how long
 * they count and when it is removed.
 */
import { storage } from '@quorvex/platform/storage'
import {
  endOpenWrite,
  forgetOpenWrites,
  forgetOthersOpenWrites,
  keepOpenWrite,
  openWriteOf,
} from './openWrites'

const write = { leftAt: 1_000, known: ['7'] }
const HOUR_MS = 3_600_000

beforeEach(forgetOpenWrites)

test('what is open outlives a reload, for its own player and for an hour', async () => {
  // Each call stores the whole entry anew, so both writes survive only if the second reads after
  // the first has stored.
  await Promise.all([keepOpenWrite('ann', 'a buy', write), keepOpenWrite('ann', 'a sale', write)])
  await endOpenWrite('ann', 'a sale')
  const isOpen = async (playerId: string, what: string, now = 2_000) =>
    (await openWriteOf(playerId, what, now)) !== undefined
  expect([await isOpen('ann', 'a buy'), await isOpen('ann', 'a sale')]).toEqual([true, false])
  expect([await isOpen('ben', 'a buy'), await isOpen('ann', 'a buy', 2 * HOUR_MS)]).toEqual([
    false,
    false,
  ])
})

test('the end of an earlier player’s write leaves the next one’s', async () => {
  await keepOpenWrite('ben', 'a buy', write)
  // Ann's read finds no writes of hers, so nothing is stored; otherwise her empty list would
  // replace Ben's.
  await endOpenWrite('ann', 'a buy')
  expect(await openWriteOf('ben', 'a buy', 2_000)).toEqual(write)
})

test('whoever signs out leaves nothing to read', async () => {
  await keepOpenWrite('ann', 'a buy', write)
  await forgetOpenWrites()
  expect(await storage.get('openWrites')).toBeNull()
})

test('whoever signs in finds their own, and leaves nothing of another’s to read', async () => {
  await keepOpenWrite('ann', 'a buy', write)
  await forgetOthersOpenWrites('ann')
  expect(await openWriteOf('ann', 'a buy', 2_000)).toEqual(write)
  await forgetOthersOpenWrites('ben')
  expect(await storage.get('openWrites')).toBeNull()
})

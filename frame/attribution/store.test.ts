/*
 * Tests how the attribution store combines what a link brings with the record in storage,
 * whichever comes first. Storage is replaced by a map in memory, and both the record and the store
 * are reset before each test. Most tests write a record, then call `capture` and `hydrate` in the
 * order under test.
 */
import { storage } from '@quorvex/platform/storage'
import { useAttributionStore } from './store'

jest.mock('@quorvex/platform/storage', () => {
  // Created inside the factory because Jest hoists `jest.mock` above the other code of the module.
  const kept = new Map<string, string>()
  return {
    storage: {
      get: async (key: string) => kept.get(key) ?? null,
      set: async (key: string, value: string) => void kept.set(key, value),
      remove: async (key: string) => void kept.delete(key),
    },
  }
})

const DAY_MS = 24 * 3_600_000

const store = () => useAttributionStore.getState()
/**
 * A missing record is read as null instead of failing to parse.
 */
const storedRecord = async () => JSON.parse((await storage.get('attribution_v1')) ?? 'null')

async function storeRecord(record: object) {
  await storage.set('attribution_v1', JSON.stringify(record))
}

beforeEach(async () => {
  await storage.remove('attribution_v1')
  // `true` replaces the whole state instead of merging, so no captured value survives into the
  // next test.
  useAttributionStore.setState(useAttributionStore.getInitialState(), true)
})

test('a campaign link opened before the record is read keeps the stored referral code', async () => {
  const capturedAt = Date.now() - DAY_MS
  await storeRecord({ code: 'friend', capturedAt, utm: { utm_source: 'mail', utm_term: 'old' } })

  store().capture(undefined, { utm_source: 'poster' })
  await store().hydrate()

  // The campaign is merged key by key: the new `utm_source` wins, and `utm_term` remains. The code
  // keeps its old date, so a campaign link doesn't extend its life.
  const merged = { code: 'friend', capturedAt, utm: { utm_source: 'poster', utm_term: 'old' } }
  expect(store()).toMatchObject(merged)
  expect(await storedRecord()).toEqual(merged)
})

test('a referral code captured before the record is read replaces the stored one', async () => {
  await storeRecord({ code: 'old', capturedAt: Date.now() })
  // The spaces show that a code is trimmed before it is kept.
  store().capture('  new ', {})
  await store().hydrate()
  expect(store().code).toBe('new')
  expect(await storedRecord()).toMatchObject({ code: 'new' })
})

test('a referral code expires after 30 days, but its campaign does not', async () => {
  await storeRecord({
    code: 'old',
    capturedAt: Date.now() - 31 * DAY_MS,
    utm: { utm_source: 'mail' },
  })
  await store().hydrate()
  expect(store()).toMatchObject({ code: undefined, utm: { utm_source: 'mail' } })
})

test('a referral code that is too long is neither stored nor restored', async () => {
  const code = 'x'.repeat(300)
  await storeRecord({ code, capturedAt: Date.now(), utm: { utm_source: 'mail' } })
  await store().hydrate()
  // The first check of the code happens on reading the record, the second on capturing it. Neither
  // may discard the campaign.
  store().capture(code, {})
  expect(store()).toMatchObject({ code: undefined, utm: { utm_source: 'mail' } })
})

test('capturing the same referral code again keeps its date and writes nothing', async () => {
  await store().hydrate()
  store().capture('friend', {})
  const { capturedAt } = store()
  // With the record gone, a further write would show up as a new one, so null at the end proves
  // that nothing was written.
  await storage.remove('attribution_v1')

  store().capture('friend', {})
  store().capture('', {})
  expect(store().capturedAt).toBe(capturedAt)
  expect(await storedRecord()).toBeNull()
})

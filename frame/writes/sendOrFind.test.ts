/*
 * Checks what `sendOrFind` ends with when sending fails, depending on the failure and on what
 * `find` gives, and how `refusedAs` words a failure.
 */
import { LONGEST_CALL_MS, RefusedError, UnansweredError } from '@quorvex/api'
import { refusedAs } from '@quorvex/frame/queries'
import { UnheardAnswer } from './outcomes'
import { sendOrFind } from './sendOrFind'

const lost = new UnansweredError('Network Error')
/**
 * Exactly `LONGEST_CALL_MS` old is the lowest age that counts as slow, so finding nothing gives
 * `UnheardAnswer` instead of the failure itself.
 */
const slow = Object.assign(new UnansweredError('Network Error'), {
  leftAt: Date.now() - LONGEST_CALL_MS,
})
const refused = new RefusedError('Too short', { status: 422 })

const saved = async () => 'saved'
const notSaved = async () => undefined
const silent = () => Promise.reject(lost)

test.each([
  ['was done, and its answer lost', lost, saved, 'saved'],
  ['was never done', lost, notSaved, lost],
  ['may still be done', slow, notSaved, new UnheardAnswer()],
  ['is unknown', lost, silent, new UnheardAnswer()],
  ['is refused, however things stand', refused, saved, refused],
])('the player hears of a write that %s', async (_case, failure, find, outcome) => {
  const sending = sendOrFind<string>(() => Promise.reject(failure), find)
  // The catch turns a rejection into a value, so one comparison serves answers and errors alike.
  expect(await sending.catch(told => told)).toEqual(outcome)
})

test('only a refusal of what was typed is told in words about that', () => {
  const told = [refused, lost].map(failure => {
    try {
      return refusedAs('Taken')(failure)
    } catch (error) {
      return (error as Error).message
    }
  })
  expect(told).toEqual(['Taken', 'Network Error'])
})

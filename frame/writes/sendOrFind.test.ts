import {
  ApiError,
  LONGEST_CALL_MS,
  RefusedError,
  TooManyTriesError,
  UnansweredError,
} from '@quorvex/api'
import { refusedAs } from '@quorvex/frame/queries'
import { UnheardAnswer } from './outcomes'
import { sendOrFind } from './sendOrFind'

const lost = new UnansweredError('Network Error')
const slow = Object.assign(new UnansweredError('Network Error'), {
  leftAt: Date.now() - LONGEST_CALL_MS,
})
const failed = new ApiError('Oops', { status: 500 })
const refused = new RefusedError('Too short', { status: 422 })
const tooOften = new TooManyTriesError('Wait', { status: 429 })

const saved = async () => 'saved'
const notSaved = async () => undefined
const silent = () => Promise.reject(lost)

test.each([
  ['was done, and its answer lost', lost, saved, 'saved'],
  ['was done, and then the service failed', failed, saved, 'saved'],
  ['was never done', lost, notSaved, lost],
  ['may still be done', slow, notSaved, new UnheardAnswer()],
  ['is unknown', lost, silent, new UnheardAnswer()],
  ['is refused, however things stand', refused, saved, refused],
])('the player hears of a write that %s', async (_case, failure, find, outcome) => {
  const sending = sendOrFind<string>(() => Promise.reject(failure), find)
  expect(await sending.catch(told => told)).toEqual(outcome)
})

test('a refusal for another reason keeps the service’s own words', () => {
  const taken = new RefusedError('Gone', { status: 409 })
  const told = [taken, refused].map(failure => {
    try {
      return refusedAs('Taken', 409)(failure)
    } catch (error) {
      return (error as Error).message
    }
  })
  expect(told).toEqual(['Taken', 'Too short'])
})

test('only a refusal of what was typed is told in words about that', () => {
  const told = [refused, tooOften, failed, lost].map(failure => {
    try {
      return refusedAs('Taken')(failure)
    } catch (error) {
      return (error as Error).message
    }
  })
  expect(told).toEqual(['Taken', 'Wait', 'Oops', 'Network Error'])
})

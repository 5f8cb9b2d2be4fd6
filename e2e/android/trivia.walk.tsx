/*
 * The service creates a poll with two questions for one player, who then answers both in the app:
 * the first with the correct option, the second with 90 where the answer is 100.
 */
import { look, see, tap, type } from './phone'
import { control, newPlayer } from './service'
import { openAppAs } from './steps'

test('a player answers trivia against the clock', async () => {
  const player = await newPlayer({ practice: 300 })
  const { engagement_key } = await control<{ engagement_key: string }>('/contests', {
    engagement_type: 'poll',
    players: [player.player_id],
    questions: [
      {
        prompt: 'Which team moves the ball first?',
        options: [{ label: 'The one that receives', correct: true }, { label: 'The other' }],
        seconds_allowed: 300,
      },
      { prompt: 'How long is the field?', input_type: 'number', answer: '100' },
    ],
  })
  // Encoded, so that a character such as a slash in the key can't split the path.
  await openAppAs(player, `/contests/${encodeURIComponent(engagement_key)}`)
  await tap(/^Which team moves the ball first\?/)
  // Of the 300 seconds allowed, this matches 290.0s to 299.9s, so the clock must be seen within
  // its first ten seconds.
  await see(/^29\d\.\ds$/)
  expect(look('question')).toEqual([])
  await tap('The one that receives')
  await see('Answered · staked 1.00 units')

  await tap(/^How long is the field\?/)
  await type('How long is the field?', '90')
  await tap('Submit')
  await see('0 / 2')
  expect(look('answered')).toEqual([])
})

/*
 * Takes a new player through joining a bracket, from the location prompt to a saved pick and a new
 * name. The unsaved count has to become a saved one before the renaming starts.
 */
import { look, see, tap, type } from './phone'
import { control } from './service'
import { signIn } from './steps'

test('a player joins a bracket, picks a game and saves it', async () => {
  const { engagement_key } = await control<{ engagement_key: string }>('/contests', {
    engagement_type: 'bracket',
    buy_in: 10,
  })
  await signIn(`/contests/${encodeURIComponent(engagement_key)}`)
  await tap('Use my location')
  await tap('Continue')
  await tap('Back to your order')
  await tap('Join · $10.00')
  await see('0 / 7')
  // The number differs between runs, so the pattern fixes only its ending.
  await tap(/^bracket-\d+001-home$/)
  await see('1 unsaved')
  expect(look('bracket')).toEqual([])
  await tap('bracket-save')
  await see('1 / 7')
  await tap('bracket-rename')
  await type('Bracket name', 'Favourites')
  await tap('bracket-rename-save')
  await see('Favourites')
  expect(look('saved')).toEqual([])
})

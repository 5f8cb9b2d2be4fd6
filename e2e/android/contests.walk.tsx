import { look, see, tap } from './phone'
import { control } from './service'
import { signIn } from './steps'

test('a player joins a pick’em, picks a winner and reads the standings', async () => {
  const title = 'Walkers only'
  await control('/contests', { engagement_type: 'competition', title, buy_in: 10 })
  await signIn('/contests')
  await tap('Browse contests')
  await see(title)
  expect(look('contests')).toEqual([])

  await tap(new RegExp(`^${title}\\. `))
  await tap('Use my location')
  await tap('Continue')
  await tap('Back to your order')
  await tap('Join · $10.00')
  await see('Leave')
  await see('Get the result as it lands')
  expect(look('contest')).toEqual([])

  await tap(/^pick-.*:away:/)
  await see('Other side')
  await tap('Leaderboard')
  await see(/\(you\)$/)
  expect(look('standings')).toEqual([])
})

/*
 * Follows groups from two sides. The first test does all of it through the screen, from creation
 * to the settings page, and looks for overflowing text at three stops. The second sets up owner,
 * member, group and contest by direct requests, and uses the app just as the member.
 */
import { device, overflowingTexts, see, switchAppAndBack, tap, type } from './phone'
import { control, newPlayer, sendAs } from './service'
import { openAppSignedIn } from './steps'

test('a player can create a group, share its invite link and see themselves among its members', async () => {
  await openAppSignedIn(await newPlayer({ cash: 100 }), '/groups')
  await tap('New group')
  await type('Name', 'Sunday Regulars')
  await tap('Create group')
  await see('Invite to Sunday Regulars')
  expect(overflowingTexts()).toEqual([])
  await tap('Share invite link')
  // Without the `m` flag, `$` matches at the end of the joined log alone, so sharing must be the
  // last thing logged.
  expect(device.log.join()).toMatch(
    /shared Join Sunday Regulars on Quorvex\n.*\/join\/[A-Z2-9]{8}$/,
  )
  await tap('Close')
  await tap('Sunday Regulars')
  await see('Nothing settled yet')
  await see(/\(you\)$/)
  expect(overflowingTexts()).toEqual([])
  await tap('Settings')
  await see('Danger zone')
  expect(overflowingTexts()).toEqual([])
})

test('members see the contests of their group, and whether these have ended', async () => {
  const [owner, member] = [await newPlayer(), await newPlayer()]
  const groups = '/social/v2/social/groups'
  const { group } = await sendAs(owner, groups, { name: 'Quiet Corner' })
  await sendAs(member, `${groups}/join`, { invite_code: group.invite_code })
  const { engagement_key } = await control<{ engagement_key: string }>('/contests', {
    engagement_type: 'competition',
    player_id: owner.player_id,
    title: 'Members only',
    invite_only: true,
    buy_in: 0,
  })
  await sendAs(owner, `${groups}/${group.group_id}/engagements`, { engagement_key })
  await openAppSignedIn(member, `/groups/${group.group_id}`)
  await see('Members only')
  await see('Running')
  await control(`/contests/${encodeURIComponent(engagement_key)}`, { move: 'cancel' })
  // The contest was cancelled behind the open page; returning after a while makes the app read
  // again.
  await switchAppAndBack({ minutes: 5 })
  await see('Settled')
})

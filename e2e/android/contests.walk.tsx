/*
 * Walks through joining contests by three routes: browsing the public list, entering an invite
 * code and answering an invitation. The first test taps through the whole path to the leaderboard
 * and checks at several stops that no text overflows. The second lets an organiser act through the
 * service while the player stays in the app, so invitations have to appear on a screen that is
 * already open.
 */
import { device, overflowingTexts, screenText, see, tap, type } from './phone'
import { control, newPlayer, sendAs } from './service'
import { openAppSignedIn } from './steps'

test('a player can join a pick’em, pick a winner and read the standings', async () => {
  const title = 'Walkers only'
  // It closes soon, so it is listed before the contests of other tests.
  const closes_at = new Date(Date.now() + 1_800_000).toISOString()
  await control('/contests', { engagement_type: 'competition', title, buy_in: 10, closes_at })
  await openAppSignedIn(await newPlayer({ cash: 100 }), '/contests')
  await tap('Browse contests')
  await see(title)
  expect(overflowingTexts()).toEqual([])

  // The row is matched by its title and the full stop and space after it, so text that merely
  // contains the title doesn't count.
  await tap(new RegExp(`^${title}\\. `))
  await tap('Use my location')
  await tap('Continue')
  await tap('Back to your order')
  await tap('Join · $10.00')
  await see('Leave')
  await see('Get the result as it lands')
  expect(overflowingTexts()).toEqual([])

  await tap(/^pick-.*:away:/)
  await see('Other side')
  await tap('Leaderboard')
  await see(/\(you\)$/)
  expect(overflowingTexts()).toEqual([])
})

test('a player can find an invite-only contest by its code, and accept or decline invitations', async () => {
  device.location = 'granted'
  const [player, organiser] = [await newPlayer({ cash: 100 }), await newPlayer()]
  // The code contains the player's id, so that it differs between the players that tests create.
  const code = `D${player.player_id}`
  // Creates an invite-only contest owned by the organiser. Later settings override the defaults,
  // so `buy_in: 5` replaces the free entry.
  const open = (title: string, settings: object) =>
    control<{ engagement_key: string }>('/contests', {
      engagement_type: 'competition',
      player_id: organiser.player_id,
      invite_only: true,
      buy_in: 0,
      title,
      ...settings,
    })
  await open('By code', { competition_code: code })
  await openAppSignedIn(player, '/contests')
  await tap('Discover')
  await type('Invite code', 'nobody-has-this')
  await tap('Find')
  await see(/couldn't find a contest with that code/)
  await type('Invite code', code)
  await tap('Find')
  await see('By code')

  await tap('Contests')
  await tap('Invites')
  await see('No invitations')
  // Call this only while the Invites tab is open: it ends by waiting for the title there, without
  // any tap or reload.
  const invite = async (title: string, settings = {}) => {
    const { engagement_key } = await open(title, settings)
    const invitation = { engagement_key, player_ids: [player.player_id] }
    await sendAs(organiser, '/competitions/v2/engagements/invite', invitation)
    await see(title)
  }
  await invite('Unwanted')
  await tap('Decline')
  await see('No invitations')
  await invite('Free')
  await tap('Accept')
  await see('No invitations')
  await tap('My contests')
  await see('Joined')
  // Checked after 'Joined' has appeared, when the list has loaded; on an empty screen the absence
  // would prove nothing.
  expect(screenText()).not.toContain('Unwanted')
  await tap(/^Invites/)
  await invite('Dear', { buy_in: 5 })
  await tap('Accept')
  await see('No invitations')
  await tap('My contests')
  await see('Dear')
})

/*
 * Drives the app through account flows such as sign-up, password changes, lost sessions, names and
 * privacy, and checks what the screen shows. The tests prepare players and faults through the
 * service helpers, then act through the phone helpers as a player would. Where the screen alone
 * can't prove that something was saved, a test reads the service's data, signs in again or reopens
 * the page. Absence is checked only after something else on the same page has appeared, because an
 * unloaded page would also lack the text.
 */
import { waitFor } from '@testing-library/react-native'
import {
  followLink,
  goBack,
  openApp,
  screenText,
  see,
  switchAppAndBack,
  tap,
  tapPush,
  type,
} from './phone'
import { control, latestCode, newPlayer, sendAs } from './service'
import { closeAndSignOut, openAppSignedIn, signInAs } from './steps'

type Setting = { setting_id: string; setting: string }

const PHONE = '5565550199'

test('during sign-up, the back button returns to the previous step, even after a visit to another page', async () => {
  await openApp()
  await tap('Sign in')
  await tap('Use a phone code instead')
  await type('Phone number', PHONE)
  await tap('Send code')
  await see('5-digit code')
  const code = await latestCode(PHONE)
  // The wrong code must differ from the real one: 11111 normally, but 22222 if the service
  // happened to send 11111.
  const wrongCode = code === '11111' ? '22222' : '11111'
  await type('5-digit code', wrongCode)
  await see(/That code didn’t work\./)
  expect((await see('5-digit code')).view.props.value).toBe(wrongCode)
  await type('5-digit code', code)
  await type('First name', 'Ana')
  await type('Last name', 'Reyes')
  await tap('Continue')
  await see('Date of birth')
  // The guide opens on top of the sign-up. The first back press may close only the guide, and the
  // second has to move from the date of birth to the names.
  await tapPush('/account/guide')
  await see('How Quorvex works')
  await goBack()
  await see('Date of birth')
  await goBack()
  await see('First name')
})

test('signed-out visitors see the privacy settings, but can’t change them', async () => {
  await closeAndSignOut()
  await openApp('/account/privacy')
  // "Followers" still being checked afterwards is the proof that this tap had no effect.
  await tap('Nobody')
  const { accessibilityState } = (await see('Followers')).view.props
  expect(accessibilityState.checked).toBe(true)
  await see('You are not in any groups yet.')
  await openApp('/account/notifications')
  await see('Choose what reaches you, and how')
  expect(screenText()).not.toContain('What to send')
})

test('a password change takes effect even when its response is lost', async () => {
  const player = await newPlayer()
  await openAppSignedIn(player, '/change-password')
  await type('Current password', 'not this one')
  await type('New password', 'my 2nd one!')
  await tap('Update password')
  await see('That current password isn’t right.')
  await see("Couldn't change your password — That current password isn’t right.")

  const path = '/players/v1/players/player/password/create'
  // The service receives the request but its answer is dropped, so the app can't know the outcome.
  // The sign-in further down shows that the change was made.
  await control('/faults', { player_id: player.player_id, path, drop: 'answer' })
  // Only the current password is typed again. The new one has to have stayed in the form after the
  // refusal, or the later sign-in would fail.
  await type('Current password', player.password)
  await tap('Update password')
  await see('No answer yet. Look whether your new password works before you try again.')
  await followLink('quorvex://account')
  await tap('Sign out')
  await see('Sign in')
  await signInAs({ ...player, password: 'my 2nd one!' }, '/account')
  await see(`@${player.username}`)
})

test('a player can replace a forgotten password with a code from an e-mail, and sign in with the new one', async () => {
  const { email, username } = await newPlayer()
  await signInAs({ username: email, password: 'my first one?' }, '/account')
  await see('No player has that name and password.')
  await tap('Forgot your password?')
  // The address typed as the username at the failed sign-in is carried over to the reset form.
  expect((await see('Email or phone')).view.props.value).toBe(email)
  await tap('Send me a code')
  await type('New password', 'my second one')
  await type('Confirm new password', 'my second one')

  // If another code can't be sent, the page goes back to the previous step and shows the error. It keeps the
  // new password.
  await switchAppAndBack({ minutes: 1 })
  const path = '/players/v1/players/player/forgot/password'
  // The fault has to be used up by one request, because "Send me a code" must succeed right after
  // it.
  await control('/faults', { path, status: 409, body: { message: 'Too many codes.' } })
  await tap('Send a new code')
  await see('Too many codes.')
  await tap('Send me a code')
  await see('Code')
  // Looked up after the second successful request, so that the newest code is typed.
  await type('Code', await latestCode(email))
  await tap('Set new password')
  await see('Welcome back')
  await type('Username, email or phone', email)
  await type('Password', 'my second one')
  await tap('Sign in')
  await openApp('/account')
  await see(`@${username}`)
})

test('a player whose session was revoked is signed out, and told so', async () => {
  const player = await newPlayer({ cash: 10 })
  // Revoked before the app opens, so the app starts with a session that looks usable and learns
  // only from the service that it has ended.
  await control('/tokens', { player_id: player.player_id, action: 'revoke' })
  await openAppSignedIn(player, '/portfolio')
  await see(/^You’ve been signed out\./)
  await see('Sign in')
})

test('a player can save a first name alone, and add the last name later', async () => {
  const nameless = { verified: false, first_name: '', last_name: '' }
  await openAppSignedIn(await newPlayer(nameless), '/account')
  // The rows depend on their order, as each edit builds on the names saved before it. "Ana"
  // becomes "Ana Reyes" once the last name is added, and the third row changes the first name
  // without losing "Reyes".
  for (const [name, typed, whole] of [
    ['First name', 'Ana', 'Ana'],
    ['Last name', 'Reyes', 'Ana Reyes'],
    ['First name', 'Anna', 'Anna Reyes'],
  ] as const) {
    await tap(`Edit ${name}`)
    await type(name, typed)
    await tap('Save')
    await see(whole)
  }
})

test('each privacy choice is saved for its own setting, and changes no other', async () => {
  const player = await newPlayer()
  for (const name of ['Night owls', 'Early birds']) {
    await sendAs(player, '/social/v2/social/groups', { name })
  }
  await openAppSignedIn(player, '/account/privacy')
  await tap('Nobody')
  await tap('privacy-squares-anon')
  // Both groups start as "Not sharing". With the first match tapped each time, the first tap turns
  // on group one, the second turns on group two, and "Sharing" turns group one off again. That
  // leaves false and true, so a choice saved for the wrong group would show.
  await tap('Not sharing')
  await tap('Not sharing')
  await tap('Sharing')
  // The choices are saved in the background, so the three reads are repeated until they all agree.
  await waitFor(async () => {
    const [{ settings, player_settings }, { rules }, { groups }] = await Promise.all([
      sendAs(player, '/players/v1/settings/player/me'),
      sendAs(player, '/competitions/v2/engagements/privacy'),
      sendAs(player, '/social/v2/social/privacy/groups'),
    ])
    // The player's stored choices refer to a setting by id, so the id is first looked up by name.
    // The exact array comparison also fails if a second setting was stored.
    const { setting_id } = settings.find((each: Setting) => each.setting === 'share_orders')
    expect(player_settings).toEqual([
      expect.objectContaining({ setting_id, selected_option: 'private' }),
    ])
    expect(rules).toEqual([{ engagement_type: 'squares', anonymous: true }])
    expect(groups).toMatchObject([{ share_activity: false }, { share_activity: true }])
  })
  await openAppSignedIn(player, '/account/privacy')
  const isOn = async (choice: string) => {
    const { accessibilityState } = (await see(choice)).view.props
    // `??` keeps a `checked` of false and turns to `selected` only when `checked` is absent. With
    // `||`, an unchecked control without `selected` would give undefined instead of false.
    return accessibilityState.checked ?? accessibilityState.selected
  }
  expect(await isOn('Nobody')).toBe(true)
  expect(await isOn('Everyone')).toBe(false)
  expect(await isOn('privacy-squares-anon')).toBe(true)
  expect(await isOn('privacy-bracket-anon')).toBe(false)
})

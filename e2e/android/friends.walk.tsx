/*
 * Walks through what players do with each other: finding, following, writing, reporting and
 * blocking. The other players act through the service, while the app belongs to the player under
 * test. Faults injected for that player separate two kinds of failure: a request that is refused,
 * and one that is carried out but whose answer is lost. Some checks read the recorded requests,
 * since the page only confirms that a report was sent.
 */
import { device, followLink, goBack, openApp, screenText, see, seeGone, tap, type } from './phone'
import { buy, control, gameOnBoard, newPlayer, sendAs } from './service'
import { closeAndSignOut, openAppAsNewPlayer } from './steps'
import { AWAY, HOME } from './tradingHelpers'

test('a player can find a friend among the phone’s contacts and write on their wall', async () => {
  const friend = await newPlayer()
  device.sharesAllContacts = false
  // The friend's number is the only one in the address book, so exactly one contact can match.
  device.addressBook = [{ phones: [{ number: friend.phone }] }]
  const { player_id } = await openAppAsNewPlayer('/markets')
  const path = '/players/v2/contacts/match'
  // Fails just once and just for this player, so the first lookup shows the error and 'Try again'
  // succeeds.
  await control('/faults', { player_id, path, status: 500, times: 1 })
  await tap('You')
  await tap('Activity')
  await tap('Find friends from your contacts')
  await tap('Continue')
  await see('Could not check your contacts')
  await tap('Try again')
  await see('1 of your contacts is here · from the contacts you shared')
  await tap('Follow')
  await see('Following')
  await followLink(`quorvex://player/${friend.player_id}`)
  await see('Wall, start the conversation')
  await see(`@${friend.username}`)
  await tap('Wall, start the conversation')
  await type(`Say something to @${friend.username}`, 'Found you')
  // The service stores the comment, but its response is lost.
  const threads = '/social/v2/social/threads'
  await control('/faults', { player_id, path: threads, method: 'POST', drop: 'answer' })
  await tap('Post')
  // This button belongs to a stored comment, so the app must have found the comment although the
  // response to the post was lost.
  await see('Delete comment')
  await goBack()
  await see('Wall, 1 message')
  await followLink(`quorvex://network/${player_id}?tab=following`)
  await see(`@${friend.username}`)
})

test('the text of a post stays in its field until the service has accepted it', async () => {
  const { player_id } = await openAppAsNewPlayer('/markets')
  await followLink('quorvex://activity')
  const path = '/social/v2/social/posts'
  const field = 'What are you seeing?'
  await type(field, 'Touchdown')
  await control('/faults', { player_id, path, method: 'POST', status: 500 })
  await tap('Post')
  await see(/^Could not post that/)
  // After a refusal the text must still be in the field, or the player would have to type it
  // again.
  expect((await see(field)).view.props.value).toBe('Touchdown')
  // Now the answer is lost instead, so the app can't tell whether the post was accepted. It must
  // say so, not report a plain failure.
  await control('/faults', { player_id, path, method: 'POST', drop: 'answer' })
  await tap('Post')
  await see('No answer yet. Look at the latest posts before you try again.')
  await see('Touchdown')
})

test('a signed-out visitor sees a player’s page without the buttons that need an account', async () => {
  const { player_id } = await newPlayer()
  await closeAndSignOut()
  await openApp(`/player/${player_id}`)
  await see('Wall, start the conversation')
  // The word boundary lets 'Followers' and 'Following' pass, and catches only the button's own
  // 'Follow'.
  expect(screenText()).not.toMatch(/Follow\b|Head to head|Block/)
})

test('a player can report, block and unblock another player', async () => {
  const { player_id } = await openAppAsNewPlayer('/markets')
  const bob = await newPlayer()
  await followLink(`quorvex://player/${bob.player_id}`)
  await tap('Follow')
  // The other player's page also shows a "Following" count, so wait until the button has changed.
  await seeGone('Follow')
  // Tapping the button in its changed state unfollows, which brings 'Follow' back.
  await tap('Following')
  await see('Follow')
  await tap('Report')
  await tap('Spam or scams')
  await see('Report sent. Our team will review it.')
  await tap('Block')
  await tap('Block')
  await see('Unblock')
  expect(screenText()).not.toMatch(/Head to head|\bWall\b/)
  await tap('Unblock')
  await see('Head to head')
  const calls = await control<{ path: string; player_id?: string; body: object }[]>('/requests')
  // The service records the requests of other players too, so the search is limited to this one.
  const reports = calls.filter(
    call => call.path.endsWith('/reports') && call.player_id === player_id,
  )
  // Comparing the whole list also proves that one tap sent one report, and that 'Spam or scams' is
  // sent as `spam`.
  expect(reports.map(({ body }) => body)).toEqual([
    { target_type: 'player', target_id: bob.player_id, reason: 'spam' },
  ])

  // No player has this id.
  await followLink('quorvex://player/987654321')
  await see('No settled positions yet')
})

test('a player sees the trades and comments of the players they follow', async () => {
  await openAppAsNewPlayer('/markets')
  const [bob, cyd] = [await newPlayer({ cash: 100 }), await newPlayer({ cash: 100 })]
  const { game, board } = await gameOnBoard()
  // The two prices add up to 1 (0.6 + 0.4) for the same quantity on opposite sides, so the second
  // order can trade against the first.
  await buy(cyd, game, HOME, 0.6, 10)
  await buy(bob, game, AWAY, 0.4, 10)
  await followLink(`quorvex://player/${bob.player_id}`)
  await tap('Follow')
  await see('Following')
  await followLink(`quorvex:/${board}`)
  // Both players traded on this game, but only one of them is followed, so the count must be 1 and
  // not 2.
  await see('1 you follow')
  const commentsPath = `/social/v2/social/threads/contest/team:${game.contest_id}/comments`
  await sendAs(bob, commentsPath, { body: 'Away all the way' })
  await followLink(`quorvex://markets/${game.contest_id}?contest_type=team`)
  await see(`@${bob.username} traded this`)
  await see('Discussion, 1 message')
  await see(/Away all the way/)
})

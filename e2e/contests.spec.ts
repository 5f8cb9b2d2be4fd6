import { expect, type Page, test } from '@playwright/test'
import { bid, newGame } from './games'
import { button } from './roles'
import {
  control,
  newPlayer,
  openAs,
  payFrom,
  SERVICE,
  sendAs,
  type TestPlayer,
  writeAnswered,
} from './service'

// Real money may be spent there.
test.use({
  geolocation: { latitude: 39.74, longitude: -104.99 },
  permissions: ['geolocation'],
})

type Contest = { engagement_key: string; invite_code: string }

const addressOf = ({ engagement_key }: Contest) => `/contests/${encodeURIComponent(engagement_key)}`

type Wanted = { gameCount?: number; [setting: string]: unknown }

/** A pick'em on the winners of some new games, with an organiser of its own. */
async function newPickem({ gameCount = 1, ...settings }: Wanted) {
  const organiser = await newPlayer()
  const title = `Friends ${crypto.randomUUID().slice(0, 8)}`
  const games = await Promise.all(Array.from({ length: gameCount }, () => newGame()))
  const contest = await control<Contest>('/contests', {
    engagement_type: 'competition',
    player_id: organiser.player_id,
    contest_ids: games.map(({ contest_id }) => contest_id),
    title,
    ...settings,
  })
  return { ...contest, title, games, organiser }
}

type Game = Awaited<ReturnType<typeof newGame>>

const cell = (page: Page, game: Game | undefined, side: 'away' | 'home') => {
  const winner = game?.outcomes.find(each => each.market === 'Winner' && each.side === side)
  return page.getByTestId(`pick-${winner?.order_context_hash}`)
}

/** What a player does on another device. */
async function send(player: TestPlayer, path: string, body: object) {
  const answer = await fetch(`${SERVICE}/competitions/v2/engagements${path}`, {
    method: 'POST',
    headers: {
      'content-type': 'application/json',
      'x-api-key': 'test',
      distinctid: 'another-device',
      sessionid: 'another-session',
      authorization: `Bearer ${player.access_token}`,
    },
    body: JSON.stringify(body),
  })
  expect(answer.ok, await answer.text()).toBe(true)
}

/** Where the organiser manages the contest, in a browser of their own. */
async function deskOf(contest: Awaited<ReturnType<typeof newPickem>>, page: Page) {
  const desk = await (await page.context().browser()?.newContext())?.newPage()
  if (!desk) throw new Error('There is no second browser')
  await openAs(desk, contest.organiser, addressOf(contest))
  await desk.getByRole('tab', { name: 'Manage' }).click()
  return desk
}

test('a pick’em is found, joined, picked, and pays what its page says', async ({ page }) => {
  const [player, rival] = await Promise.all([
    newPlayer({ cash: 70, promo: 100 }),
    newPlayer({ cash: 100 }),
  ])
  await payFrom(player, 'promo')
  const contest = await newPickem({
    gameCount: 4,
    players: [rival.player_id],
    buy_in: 40,
    required_picks: 3,
  })
  const [first, second, third, last] = contest.games
  await openAs(page, player, '/contests')
  await button(page, 'Browse contests').click()
  await page.getByRole('link', { name: new RegExp(contest.title) }).click()
  await page.getByTestId('join-contest').click()
  await expect(page.getByText("You're in.")).toBeVisible()
  await expect(page.getByTestId('balance-pill').first()).toContainText('60.00')

  const pick = async (game: Game | undefined) => {
    await cell(page, game, 'away').click()
    await expect(cell(page, game, 'home')).toContainText('Other side')
  }
  for (const game of [first, second]) await pick(game)
  // The second pick is taken back, and the first one stays.
  await cell(page, second, 'away').click()
  await expect(cell(page, second, 'home')).toBeEnabled()
  for (const game of [second, third]) await pick(game)
  await expect(page.getByTestId('entries-made')).toHaveText('3 / 3')
  await expect(cell(page, last, 'home')).toContainText('Limit reached')

  await control(`/games/${last?.contest_id}`, { status: 'live' })
  await expect(cell(page, last, 'home')).toContainText('Started')

  for (const game of contest.games) {
    await control(`/games/${game.contest_id}`, {
      status: 'final',
      away_score: 21,
      home_score: 14,
      settle: true,
    })
  }
  const desk = await deskOf(contest, page)
  await desk.getByTestId('grade-contest').click()
  await expect(desk.getByText('Pot $80.00 · paid $76.00 · settled')).toBeVisible()
  await desk.context().close()

  // The promotional funds have paid, and what they won is cash.
  await page.getByTestId('balance-pill').first().click()
  await expect(page.getByTestId('balance-promo')).toContainText('60.00')
  await expect(page.getByTestId('balance-cash')).toContainText('$146.00')
  await page.keyboard.press('Escape')
  await expect(page.getByText('Final', { exact: true })).toBeVisible()

  // What was won is told wherever the result is.
  await expect(page.getByText('You won $76.00')).toBeVisible()
  await page.getByRole('tab', { name: 'Leaderboard' }).click()
  await expect(page.getByText('Won $76.00', { exact: true })).toBeVisible()
  await page.goto('/contests')
  await page.getByRole('tab', { name: 'History' }).click()
  await expect(page.getByTestId(/^engagement-card-/)).toContainText('You won $76.00')
  const today = new Date().toLocaleDateString('en-US', { dateStyle: 'medium' })
  await expect(page.getByText(today)).toBeVisible()
  await page.goto('/notifications')
  await expect(page.getByText('You finished #1 and won $76.00.')).toBeVisible()
})

test('a practice contest asks for Zelto Coins, and a full one gives them back', async ({
  page,
}) => {
  const [player, other, quicker] = await Promise.all([
    newPlayer({ cash: 100, practice: 300 }),
    newPlayer({ practice: 300 }),
    newPlayer({ practice: 300 }),
  ])
  const contest = await newPickem({
    market_type: 'FREE',
    buy_in: 25,
    max_players: 2,
    players: [other.player_id],
  })
  await openAs(page, player, addressOf(contest))
  await expect(page.getByText('Switch to Zelto Coins to play')).toBeVisible()
  await expect(page.getByTestId('join-contest')).toBeDisabled()
  await button(page, 'Change balance').click()
  await page.getByText('Zelto Coins', { exact: true }).last().click()
  await page.keyboard.press('Escape')
  const balance = page.getByRole('button', { name: /Zelto Coins/ }).first()
  await expect(balance).toContainText('300.00')

  await control('/faults', {
    player_id: player.player_id,
    path: '/competitions/v2/engagements/join',
    delay_ms: 1_500,
  })
  await page.getByTestId('join-contest').click()
  await expect(balance).toContainText('275.00')
  await send(quicker, '/join', { engagement_key: contest.engagement_key, options: {} })
  await expect(page.getByText("Couldn't join — This contest is full.")).toBeVisible()
  await expect(balance).toContainText('300.00')
  await expect(button(page, 'This contest is full')).toBeDisabled()
})

test('a lost answer to a join is not taken for a refusal', async ({ page }) => {
  const player = await newPlayer({ cash: 100, practice: 300 })
  const contest = await newPickem({ buy_in: 10 })
  await openAs(page, player, addressOf(contest))
  await page.route('**/engagements/join', async route => {
    await route.fetch()
    await route.abort()
  })
  const joinButton = page.getByTestId('join-contest')
  await joinButton.click()
  await expect(page.getByText("You're in.")).toBeVisible()
  await expect(joinButton).toBeHidden()
  await expect(page.getByTestId('leave-contest')).toBeVisible()
  await expect(page.getByText('$90.00').first()).toBeVisible()
})

test('a private contest is in no list, and its code finds it', async ({ page }) => {
  const player = await newPlayer({ cash: 100 })
  const code = `D${crypto.randomUUID().slice(0, 7)}`
  const contest = await newPickem({ invite_only: true, competition_code: code })
  const open = await newPickem({})
  await openAs(page, player, '/contests')
  await page.getByRole('tab', { name: 'Discover' }).click()
  await expect(page.getByText(open.title)).toBeVisible()
  await expect(page.getByText(contest.title)).toBeHidden()

  // Whoever was sent its address alone can enter the code there.
  await page.goto(addressOf(contest))
  await expect(page.getByText("Couldn't load this contest")).toBeVisible()
  const field = page.getByTestId('invite-code-input')
  await field.fill('nobody-has-this')
  await field.press('Enter')
  await expect(page.getByText(/couldn't find a contest with that code/)).toBeVisible()
  await field.fill(code)
  await field.press('Enter')
  await expect(page.getByRole('heading', { name: contest.title })).toBeVisible()
})

test('an invitation shows at once, and one is accepted while another is declined', async ({
  page,
}) => {
  const [player, friend] = await Promise.all([newPlayer(), newPlayer()])
  const [wanted, other] = await Promise.all([
    newPickem({ buy_in: 0 }),
    newPickem({ buy_in: 0, invite_only: true }),
  ])
  await openAs(page, player, '/contests')
  await page.getByRole('tab', { name: /^Invites/ }).click()
  await expect(page.getByText('No invitations')).toBeVisible()
  const { engagement_key, organiser } = other
  await send(organiser, '/invite', { engagement_key, player_ids: [player.player_id] })
  const desk = await deskOf(wanted, page)
  await button(desk, 'Invite players').click()
  const invited = desk.getByLabel('Player IDs')
  // Whoever is nobody is named, and nobody is invited before that is mended.
  await invited.fill(`@${player.username}, nobody-has-this, ${friend.player_id}`)
  await button(desk, 'Send invitations').click()
  const failure = 'We can’t find nobody-has-this. Nobody has been invited yet.'
  await expect(desk.getByRole('dialog').getByText(failure).last()).toBeVisible()
  await invited.fill(`@${player.username}, ${friend.player_id}`)
  await button(desk, 'Send invitations').click()
  await expect(desk.getByText('Invitations sent.').first()).toBeVisible()
  await desk.context().close()
  const buttonOf = (contest: { title: string }, name: string) =>
    page.getByTestId('invitation').filter({ hasText: contest.title }).getByRole('button', { name })
  await buttonOf(other, 'Decline').click()
  await expect(page.getByText(other.title)).toBeHidden()
  await buttonOf(wanted, 'Accept').click()
  await expect(page.getByText('No invitations')).toBeVisible()

  await page.getByRole('tab', { name: 'My contests' }).click()
  await expect(page.getByTestId(`engagement-card-${wanted.engagement_key}`)).toContainText('Joined')
  await expect(page.getByText(other.title)).toBeHidden()
  // Whoever is in a contest needs no hint how to join one.
  const guidance = '/players/v1/guidance/me'
  await expect
    .poll(async () => (await sendAs(player, 'GET', guidance)).guidance.evidence)
    .toHaveProperty(['contest.joined'])
})

test('accepting a contest that costs money leads to where it is joined', async ({ page }) => {
  const player = await newPlayer()
  const { engagement_key, organiser, title } = await newPickem({ buy_in: 5 })
  await send(organiser, '/invite', { engagement_key, player_ids: [player.player_id] })
  await openAs(page, player, '/contests')
  await page.getByRole('tab', { name: /^Invites/ }).click()
  await button(page, 'Accept').click()
  await expect(page.getByText('Invitation accepted. Join the contest to be in it.')).toBeVisible()
  await expect(page.getByRole('heading', { name: title })).toBeVisible()
  await expect(page.getByRole('button', { name: /^Join/ }).first()).toBeVisible()
})

test('wagers go out at the stakes that the player names', async ({ page }) => {
  const player = await newPlayer()
  const { player_id } = player
  const settings = { buy_in: 0, scoring_mode: 'net', starting_balance: 100 }
  const contest = await newPickem({ gameCount: 2, players: [player_id], ...settings })
  const [first, second] = contest.games
  for (const game of contest.games) await bid(game, 'Winner', 'home', 0.6)
  await openAs(page, player, addressOf(contest))
  const stake = async (amount: string) => {
    await page.getByTestId('wager-amount').fill(amount)
    for (const _tap of ['arm', 'place']) await page.getByTestId('wager-place').click()
    await expect(page.getByTestId('wager-sheet')).toBeHidden()
  }
  await cell(page, first, 'away').click()
  await stake('25')
  await cell(page, first, 'away').click()
  await page.getByTestId('wager-add-leg').click()
  await cell(page, second, 'away').click()
  await page.getByTestId('parlay-review').click()
  await stake('15')
  const picks = `/competitions/v2/engagements/competition/picks/${contest.engagement_key}`
  expect(await sendAs(player, 'GET', picks)).toMatchObject({
    picks: [{ stake: 25 }],
    parlays: [{ stake: 15 }],
  })
})

test('a player hides in one contest alone, and adds it to one group alone', async ({ page }) => {
  const player = await newPlayer()
  const groups = '/social/v2/social/groups'
  const add = async (name: string) =>
    (await sendAs(player, 'POST', groups, { name })).group.group_id
  const [other, chosen] = [await add('Early birds'), await add('Night owls')]
  const contest = await newPickem({ buy_in: 0, players: [player.player_id] })
  await openAs(page, player, addressOf(contest))
  const hidden = writeAnswered(page, '/engagements/privacy')
  await page.getByTestId('contest-privacy-anon').click()
  await expect(page.getByText(/^Hidden here only/)).toBeVisible()
  await hidden
  const { rules } = await sendAs(player, 'GET', '/competitions/v2/engagements/privacy')
  const [, engagement_id] = contest.engagement_key.split(':')
  expect(rules).toMatchObject([{ engagement_id, anonymous: true }])

  await button(page, 'Add to a group').click()
  await button(page, 'Add to Night owls').click()
  await expect(page.getByText('Added to the group').first()).toBeVisible()
  const added = async (group: string) =>
    (await sendAs(player, 'GET', `${groups}/${group}/engagements`)).engagements.length
  expect([await added(other), await added(chosen)]).toEqual([0, 1])
})

test('an address that names no contest says so', async ({ page }) => {
  for (const address of ['/contests/%E0%A4%A', '/contests/competition%3A1']) {
    await page.goto(address)
    await expect(page.getByText("Couldn't load this contest")).toBeVisible()
    await expect(button(page, 'Go back')).toBeVisible()
  }
})

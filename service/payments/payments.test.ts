/*
 * Checks deposits, withdrawals, limits, bank links and verification through the service's own
 * endpoints, with a new service for each test. openWallet supplies a player whose wallet is ready,
 * with helpers that send requests as that player, while some tests set a wallet's state directly
 * to reach a case quickly. Advancing the world's clock by days is what clears deposits and ends
 * limits, pauses and cards. Where a provider's page needs an answer, linkBank and visit give it as
 * the player's browser would.
 */
import { openGame, placeOrder, updateGame } from '@quorvex/service/exchange'
import { openService, type TestService } from '@quorvex/service/testing'
import { paymentsIn, walletOf } from './state'
import { openWallet } from './testing'

let service: TestService

// A new service for each test keeps balances, weekly limits and clock changes from leaking into
// the next one.
beforeEach(async () => {
  service = await openService()
})
afterEach(() => service.close())

const DAY = 24 * 3_600_000

test('a deposit is credited at once up to the instant limit, and in full when it clears', async () => {
  const { player, pay, order, cash } = await openWallet(service)
  // The wallet counts in cents, so 40_00 is the $40 that the endpoints report as 40.
  walletOf(service.world, player.player_id).instantLimit = 40_00
  const limits = async () => (await pay('/v1/limits/deposit/me')).body.deposit_limit

  const { transaction } = (await order('deposit', 100)).body
  // The card fee is on top of the deposit: 100 plus 4.5 is charged, but only the 100 ever reaches
  // the balance.
  expect(transaction).toMatchObject({ status: 'pending', amount: 104.5 })
  expect(cash()).toBe(40)
  expect(await limits()).toMatchObject({
    instant_deposits: 40,
    instant_available: 0,
    last_days_card_deposits: 100,
  })

  // After five days the deposit clears, which adds the 60 that was held back and frees the instant
  // limit again.
  service.world.clock.advance(5 * DAY)
  expect(cash()).toBe(100)
  expect(await limits()).toMatchObject({
    instant_deposits: 0,
    instant_available: 40,
  })
  const { item_orders, transactions } = (await pay('/v1/orders/me?offset=0')).body
  expect(item_orders).toMatchObject([{ status: 'settled', total_amount: 104.5 }])
  expect(transactions).toMatchObject([{ status: 'settled' }])
})

test('a deposit that is sent twice moves money once, and needs the accepted wallet terms', async () => {
  const { player, order, card, cash } = await openWallet(service)
  const twice = { qv_client_id: '0.77' }
  // Both requests are under way together with the same client id, so the second must get the first
  // one's answer instead of starting a payment of its own.
  const [first, second] = await Promise.all([
    order('deposit', 50, card, twice),
    order('deposit', 50, card, twice),
  ])
  expect(second.body).toEqual(first.body)
  expect(cash()).toBe(50)
  // Taking back the agreement in the wallet itself shows that the terms are checked at each
  // deposit, not only when the wallet is set up.
  walletOf(service.world, player.player_id).agreed_to_terms = false
  expect((await order('deposit', 50)).body.message).toBe('Agree to the wallet terms first.')
})

test('each withdrawal needs a new PIN confirmation, and can take only cleared cash', async () => {
  const { player, pay, order, card, cash, player_address_id } = await openWallet(service)
  const confirm = (pin: string) => pay('/v2/wallet/pin/confirm', { pin, action: 'withdraw' })
  const bank = await linkBank({ pay, player_address_id })
  // The clock moves between the two deposits, so the 100 has cleared and the 50 hasn't. The
  // balance shows 150, but only 100 of it can be withdrawn.
  await order('deposit', 100)
  service.world.clock.advance(5 * DAY)
  await order('deposit', 50)

  expect((await order('instant_withdraw', 20, bank)).status).toBe(409)
  // Two wrong PINs are refused without locking the wallet, since the right one is accepted
  // straight after.
  expect((await confirm('1111')).body.message).toBe('That is not your PIN.')
  expect((await confirm('1111')).status).toBe(422)
  await confirm('2468')
  expect((await order('instant_withdraw', 20, bank)).body.transaction.status).toBe('pending')
  expect(cash()).toBe(130)
  // The withdrawal before this used up the confirmation, so the same request is refused until the
  // PIN is entered again.
  expect((await order('instant_withdraw', 20, bank)).status).toBe(409)

  // Confirms the PIN first, so that a refusal comes from the amount or the account and not from a
  // missing confirmation. The result is undefined if the withdrawal goes through, because the
  // answer then has no message.
  const refused = async (amount: number, account = bank) => {
    await confirm('2468')
    return (await order('instant_withdraw', amount, account)).body.message
  }
  // 100 had cleared and 20 of it has gone, which leaves 80, so one cent more is too much even
  // though the balance is 130.
  expect(await refused(80.01)).toBe('No more than $80.00 has cleared.')
  expect(await refused(0.5)).toBe('A withdrawal takes out $1.00 or more.')
  expect(await refused(10, card)).toBe('No money can be sent to VISA ****4242.')
  // The verdict is set for the next payment alone: this withdrawal fails and leaves the balance at
  // 130, and the ones after it go through.
  walletOf(service.world, player.player_id).nextVerdict = 'decline'
  await confirm('2468')
  expect((await order('instant_withdraw', 30, bank)).body.transaction.status).toBe('failed')
  expect(cash()).toBe(130)
  // Together with the earlier 20, these two make three withdrawals that went through, and the next
  // one meets the weekly limit. The balance goes from 130 to 110.
  for (const _time of ['second', 'third']) expect(await refused(10)).toBeUndefined()
  expect(await refused(10)).toBe('You’ve reached this week’s limit of withdrawals.')
  expect(cash()).toBe(110)
  expect(service.world.ledger.audit().balanced).toBe(true)
})

test('a payment method that is removed and added again keeps its spending limit and its pause', async () => {
  const { pay, addCard, order, card, cash } = await openWallet(service)
  const { account_id } = card
  const limit = (limit_amount: number, limit_days = 7) =>
    pay('/v1/limits/account/create', { account_limit: { account_id, limit_amount, limit_days } })
  const pause = (snooze_days: number) =>
    pay('/v1/snoozes/account/create', { account_snooze: { account_id, snooze_days } })

  await limit(50)
  await order('deposit', 30)
  // 30 of the 50 is spent, so 20 is left and another 30 doesn't fit.
  expect((await order('deposit', 30)).body.message).toMatch(/leaves \$20\.00 for now/)
  const readLimit = async () => (await pay(`/v1/limits/account/${account_id}`)).body.account_limit
  const removeLimit = async () => {
    const { account_limit_id } = await readLimit()
    return (await pay('/v1/limits/account/remove', { account_limit_id })).status
  }
  // Both changes would loosen the limit, one by a higher amount and the other by a shorter period,
  // so they are refused while it runs. Removing it is refused for the same reason.
  expect([(await limit(100)).status, (await limit(50, 1)).status]).toEqual([409, 409])
  expect(await removeLimit()).toBe(409)
  // A stricter limit applies at once, and what was already spent counts towards it.
  await limit(40, 30)
  expect(await readLimit()).toMatchObject({ limit_amount: 40, current_amount: 30 })
  // The first deposit hasn't cleared yet, and a method with a pending transfer can't be removed.
  expect((await pay('/v1/accounts/account/remove', { account_id })).body.message).toMatch(
    /still under way/,
  )

  // Seven days would have ended the first limit, but the stricter one runs for 30. The next step
  // of 23 days completes them, and by then the deposit has cleared too, so the card can be
  // removed.
  service.world.clock.advance(7 * DAY)
  expect(await removeLimit()).toBe(409)
  service.world.clock.advance(23 * DAY)
  await pause(14)
  await pay('/v1/accounts/account/remove', { account_id })
  expect((await order('deposit', 30)).body.message).toBe('That payment method is gone.')
  // The same brand, last four digits and expiry month lead addCard to the removed method, so its
  // id comes back, and with it the pause.
  expect((await addCard()).body.account.account_id).toBe(account_id)
  expect((await order('deposit', 30)).body.message).toMatch(/^You paused VISA/)
  // A pause of one day would cut short the one of 14 days that is still running.
  expect((await pause(1)).status).toBe(409)
  service.world.clock.advance(14 * DAY)
  expect((await pay(`/v1/snoozes/account/${account_id}`)).body).toEqual({})
  // The first 30 is now 44 days old and no longer counts towards the 40 in 30 days. If it did, the
  // total of 60 would be refused.
  expect((await order('deposit', 30)).status).toBe(200)
  expect(cash()).toBe(60)
  expect(await removeLimit()).toBe(200)
  expect(await readLimit()).toBeUndefined()
})

test.each([
  ['yes', 'pending', 50],
  ['no', 'failed', 0],
])('after "%s" on PayPal’s page, a deposit is %s', async (answer, status, credited) => {
  const { pay, order, cash } = await openWallet(service)
  const { accounts } = (await pay('/v1/accounts/me')).body
  // The player never added PayPal: storeMethod puts it in the wallet together with the first
  // method.
  const paypal = accounts.find(
    (account: { account_type: string }) => account.account_type === 'paypal',
  )
  const { transaction } = (await order('deposit', 50, paypal)).body
  // Unlike a card deposit, this one waits for the player's answer, and nothing is credited before
  // it.
  expect(transaction.status).toBe('redirect')
  expect(cash()).toBe(0)

  expect(await visit(transaction.redirect_url)).toContain('Pay Quorvex with PayPal')
  await visit(transaction.redirect_url, { answer })
  // The player may press the button twice, or reload the page.
  await visit(transaction.redirect_url, { answer })
  const read = await pay(`/v1/transactions/transaction/${transaction.transaction_id}`)
  expect(read.body.transaction.status).toBe(status)
  expect(cash()).toBe(credited)
  const { transaction_id } = transaction
  // Once the page has been answered, cancelling is refused, whether the answer was yes or no.
  expect((await pay('/v1/transactions/transaction/cancel', { transaction_id })).status).toBe(409)
})

test('a cancelled deposit is in the history, and can’t be approved any more', async () => {
  const { player, pay, order, cash, player_address_id } = await openWallet(service)
  const bank = await linkBank({ pay, player_address_id })
  const { transaction_id, redirect_url } = (await order('deposit', 50, bank)).body.transaction
  const pushes: unknown[] = []
  // Sends what is already waiting before the collector is put in place, so that pushes holds only
  // what the cancellation causes.
  service.world.outbox.flush()
  service.world.outbox.deliver = push => pushes.push(push)
  await pay('/v1/transactions/transaction/cancel', { transaction_id })
  service.world.outbox.flush()
  expect(pushes).toEqual([{ balanceOf: player.player_id }])
  // The page's old address still opens, but a late approval changes nothing.
  expect(await visit(redirect_url, { answer: 'yes' })).toContain('nothing left to do')
  expect(cash()).toBe(0)
  const { item_orders } = (await pay('/v1/orders/me')).body
  // The total is 50, without a fee, because the deposit was from a bank account and not from a
  // card.
  expect(item_orders).toMatchObject([{ transaction_id, status: 'cancelled', total_amount: 50 }])
})

test('the wallet history lists what settled trades have paid', async () => {
  const { world } = service
  const [winner, loser] = [await openWallet(service), await openWallet(service)]
  for (const { order } of [winner, loser]) await order('deposit', 50)
  const { contest_id, outcomes } = openGame(world, {})
  const [away, home] = outcomes.map(({ order_context_hash }) => order_context_hash)
  // 20 at 0.4 and 30 at 0.6 both buy 50 contracts, on opposite sides, so the two orders can fill
  // each other. The winner is then paid 50, which is the sum of both stakes.
  placeOrder(world, winner.player.player_id, { order_context_hash: away, price: 0.4, amount: 20 })
  placeOrder(world, loser.player.player_id, { order_context_hash: home, price: 0.6, amount: 30 })
  updateGame(world, contest_id, { away_score: 7, settle: true })
  const historyOf = async ({ pay }: typeof winner) => (await pay('/v1/orders/me')).body.item_orders
  // The newest entry comes first. The deposit shows 52.25 because its fee of 2.25 is included.
  expect(await historyOf(winner)).toMatchObject([
    { description: expect.stringMatching(/^Settled: .+ to win$/), total_amount: 50 },
    { description: 'Deposit', total_amount: 52.25 },
  ])
  // The arrays must have equal lengths to match, so this also shows that a lost trade adds no
  // entry.
  expect(await historyOf(loser)).toMatchObject([{ description: 'Deposit' }])
})

test.each([
  ['same', 'verified'],
  ['other', 'review'],
  ['refused', 'failed'],
  ['silent', 'unverified'],
])('a bank report of "%s" on the holder ends the check as "%s"', async (report, state) => {
  // The player has to start unverified, because the bank's report is used only to verify such a
  // player.
  const { ask, pay, player_address_id } = await openWallet(service, {
    vouched_status: 'unverified',
  })
  const bank = await linkBank({ pay, player_address_id }, report)
  // The account becomes active whatever the bank says of its holder; the report affects the
  // player's verification alone.
  expect(bank).toMatchObject({ status: 'active', ach_detail: { ach_type: 'ibf' } })
  const { body } = await ask('/players/v2/verification/bank-link', { body: {} })
  expect(body.verification.state).toBe(state)
  const me = await ask('/players/v1/players/player/me', {})
  expect(me.body.player.vouched_status).toBe(state)
})

test('a photo ID check verifies the player with its phone number', async () => {
  const { ask, player } = await openWallet(service, {
    vouched_status: 'unverified',
    phone: '5555550199',
  })
  // The job names no player, and its email is empty, so the phone number is what connects the
  // result to this one.
  const job = { phone: player.phone, email: '', outcome: 'verified' }
  expect((await service.call('/providers/photo-id/jobs', { body: job })).body.job.id).toBeTruthy()
  const { body } = await ask('/players/v2/verification/status', {})
  expect(body.verification.state).toBe('verified')
})

test('full card numbers and security codes are neither stored nor recorded', async () => {
  const { addCard, order } = await openWallet(service)
  await addCard({ card_number: '5105105105105100', cvv: '987' })
  await order('deposit', 50)
  // JSON.stringify turns a Map into an empty object, so the wallets are spread into an array
  // first. Otherwise the checks below would pass without looking at anything.
  const kept = JSON.stringify([...paymentsIn(service.world).wallets.values()])
  const recorded = JSON.stringify((await service.call('/control/requests')).body)
  // The short codes are searched for with their quotes, so that the same digits inside an id or a
  // time don't count as a match.
  for (const secret of ['4242424242424242', '5105105105105100', '"987"', '"2468"']) {
    expect(kept).not.toContain(secret)
  }
  expect(recorded).not.toMatch(/4242424242424242|5105105105105100|"987"/)
  expect((await addCard({ card_number: '42424242' })).body.message).toMatch(/must be 16 digits/)
  expect((await addCard({ expiration_date: '2020-01-01T12:00:00.000Z' })).status).toBe(422)
})

test('a card that has expired since it was added is refused', async () => {
  const { addCard, order, cash } = await openWallet(service)
  // A card is good until its month ends, plus 12 hours, so one that expires today can still be
  // added. That is 31.5 days at the longest, and 33 days later it has run out.
  const expiration_date = new Date(service.world.clock.now()).toISOString()
  const { account } = (await addCard({ expiration_date })).body
  service.world.clock.advance(33 * DAY)
  expect((await order('deposit', 30, account)).body.message).toBe('This card has run out.')
  expect(cash()).toBe(0)
})

test('a player can’t use or see another player’s payment methods and payments', async () => {
  const [owner, stranger] = [await openWallet(service), await openWallet(service)]
  const { transaction } = (await owner.order('deposit', 50)).body
  // The answer is 404, the same as for an account that doesn't exist.
  expect((await stranger.order('deposit', 50, owner.card)).status).toBe(404)
  const billedElsewhere = { billing_address_id: owner.player_address_id }
  // The card is the stranger's own here, so it is the owner's billing address that causes the
  // refusal.
  expect((await stranger.order('deposit', 50, stranger.card, billedElsewhere)).status).toBe(404)
  const { account_id } = owner.card
  for (const path of [
    `/v1/accounts/account/${account_id}`,
    `/v1/limits/account/${account_id}`,
    `/v1/transactions/transaction/${transaction.transaction_id}`,
  ]) {
    expect((await stranger.pay(path)).status).toBe(404)
  }
})

type Pay = Awaited<ReturnType<typeof openWallet>>['pay']

/** Links a bank account through the bank's page, as a player does. */
async function linkBank(
  { pay, player_address_id }: { pay: Pay; player_address_id: string },
  report = 'same',
) {
  // A wallet holds a placeholder for a bank account that isn't linked yet. Linking fills in that
  // same method, so its account_id stays valid and is used again to read the result.
  const { accounts } = (await pay('/v1/accounts/me')).body
  const { account_id } = accounts.find(
    (account: { ibt_placeholder: boolean }) => account.ibt_placeholder,
  )
  const { redirect_url } = (await pay('/v2/wallet/link', { account_id, player_address_id })).body
  expect((await pay(`/v1/accounts/account/${account_id}`)).body.account.status).toBe('redirect')
  await visit(redirect_url, { answer: 'yes', report })
  return (await pay(`/v1/accounts/account/${account_id}`)).body.account
}

/**
 * Opens a provider's page, or submits its form if answers are given, and returns the HTML. The
 * request is injected into the app without a network, so only the path and the query of the
 * address matter; the query holds the key of the question.
 */
async function visit(address: string, answers?: Record<string, string>): Promise<string> {
  const { pathname, search } = new URL(address)
  const page = await service.app.inject({
    url: pathname + search,
    method: answers ? 'POST' : 'GET',
    headers: answers && { 'content-type': 'application/x-www-form-urlencoded' },
    payload: answers && new URLSearchParams(answers).toString(),
  })
  return page.body
}

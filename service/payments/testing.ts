/*
 * Builds a verified player who can pay at once, and returns functions that act for that player
 * through the service's requests. The steps build on each other: the address comes first because
 * the card and the orders carry its id, and an order is refused until the terms are agreed to. An
 * order then looks up its item, adds the fee and gets a client id of its own.
 */
import { openSession } from '@quorvex/service/players'
import type { TestService } from '@quorvex/service/testing'
import { purseOf } from '@quorvex/service/world'

const NEW_YORK = { latitude: 40.7128, longitude: -74.006 }

const CARD = {
  card_number: '4242424242424242',
  cvv: '123',
  expiration_date: '2039-08-01T12:00:00.000Z',
  first_name: 'Rosa',
  last_name: 'Delmar',
}

const ADDRESS = { name: 'Rosa', street: '1 Pier Road', city: 'Albany', state: 'NY', zip: '12207' }

/**
 * Creates a player with an open wallet, an address and a card. Returns
 * functions that send the app's requests.
 */
export async function openWallet({ join, call, world }: TestService, details: object = {}) {
  const { player } = join({
    first_name: 'Rosa',
    last_name: 'Delmar',
    dob: '1990-01-01',
    vouched_status: 'verified',
    ...details,
  })
  /** Signs in for each request, because sessions expire when tests let days go by. */
  const request = (path: string, options: object) =>
    call(path, { token: openSession(world, player, 'test-install').access_token, ...options })
  const pay = (path: string, body?: object) => request(`/payments${path}`, { body })
  const { body } = await request('/players/v2/verification/address', { body: ADDRESS })
  const { player_address_id } = body.player_address
  await request('/payments/v1/settings/terms/agree', { method: 'POST' })
  // Setting the PIN neither unlocks the wallet nor confirms a withdrawal, so a test that withdraws
  // still has to do one of them.
  await pay('/v1/settings/pin/set', { pin: '2468' })

  const addCard = (changes: object = {}) =>
    pay('/v1/accounts/account/card/add', {
      account: { default_billing_address_id: player_address_id },
      card_detail: { ...CARD, ...changes },
    })
  const card = (await addCard()).body.account
  // Makes client ids differ (`0.1`, `0.2`), because startTransfer answers a known id with the
  // earlier transfer. To act out a retry, pass `qv_client_id` in `changes`.
  let sent = 0

  /** Sends an order as the app does, with the fee added to the total. */
  async function order(
    identifier: string,
    amount: number,
    account: { account_id: string; transaction_fee: number } = card,
    changes: object = {},
  ) {
    const { item } = (await pay(`/v1/items/identifier/${identifier}`)).body
    // Rounds to whole cents: 10.10 at a rate of 0.025 is 1035.25 cents, sent as 10.35. feeOf
    // refuses a total that is more than a cent off.
    const total_amount = Math.round(amount * 100 * (1 + account.transaction_fee)) / 100
    return pay('/v1/orders/order/create', {
      item_order: {
        items: [{ item_id: item.item_id, quantity: 1, amount }],
        amount,
        total_amount,
        location: NEW_YORK,
      },
      transaction: {
        account_id: account.account_id,
        qv_client_id: `0.${++sent}`,
        cvv: '123',
        billing_address_id: player_address_id,
        ...changes,
      },
    })
  }

  return {
    player,
    ask: request,
    pay,
    addCard,
    card,
    order,
    player_address_id,
    // Leaves out money held for a transfer, such as the clearing part of a deposit.
    cash: () => world.ledger.balance(purseOf(player.player_id, 'cash')) / 100,
  }
}

/*
 * Fills a wallet directly in the world's state, without the pages and requests a player would go
 * through. prepareWallet accepts the terms, stores the PIN as a hash and makes sure there is a
 * billing address, which the card and the bank account then share. The methods are added in the
 * order given.
 */
import { addAddress, hashSecret, type Player } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import { finishLink } from './bankLinks'
import { addCard, addCrypto } from './methods'
import { type Method, walletOf } from './state'

export const READY_METHODS = ['card', 'bank', 'crypto'] as const
type ReadyMethod = (typeof READY_METHODS)[number]

/** Sets up a player's wallet as if it had been done in the app, with an address and payment methods. */
export async function prepareWallet(
  world: World,
  player: Player,
  pin: string,
  methods: readonly ReadyMethod[],
) {
  const wallet = walletOf(world, player.player_id)
  wallet.agreed_to_terms = true
  wallet.pin = await hashSecret(pin)
  // The default is evaluated only if the player has no address, so an existing one is reused and
  // no second one is added.
  const [address = addAddress(world, player, addressFor(player))] = player.addresses
  const billingAddressId = address.player_address_id
  for (const wanted of methods) {
    if (wanted === 'card') addCard(world, wallet, cardOf(world, player), billingAddressId)
    if (wanted === 'crypto') addCrypto(world, wallet, 'polygon')
    // Without a placeholder in the wallet, a wanted bank account is skipped silently.
    const placeholder = wallet.methods.find(({ ibt_placeholder }) => ibt_placeholder)
    if (placeholder && wanted === 'bank') linkFor(world, player, placeholder, billingAddressId)
  }
}

function linkFor(world: World, player: Player, placeholder: Method, billingAddressId: string) {
  placeholder.default_billing_address_id = billingAddressId
  finishLink(world, player, placeholder, 'same')
}

function cardOf(world: World, { first_name, last_name }: Player) {
  // Counted from the world's clock and not the machine's, so that checkExpiry accepts the card
  // whatever time the world is set to.
  const year = new Date(world.clock.now()).getUTCFullYear() + 3
  return {
    card_number: '4242424242424242',
    cvv: '123',
    expiration_date: `${year}-08-01T12:00:00.000Z`,
    first_name,
    last_name,
  }
}

function addressFor({ first_name, last_name }: Player) {
  return {
    name: `${first_name} ${last_name}`,
    street: '18 Pier Road',
    city: 'New York',
    state: 'NY',
    zip: '10004',
    country: 'US',
    type: 'billing',
  }
}

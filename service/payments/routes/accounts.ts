/*
 * Serves the endpoints with which players list, add, change, link and remove their payment
 * methods. Handlers take the player from the request, get that player's wallet, and search it for
 * the account id that the request names. The functions in `../methods` and `../bankLinks` do the
 * work. A record is built only after the change, so that the answer shows the new state.
 */
import { fields, Id, OneOf, Optional, type Routes, Text } from '@quorvex/service/http'
import { findAddress, requirePlayer } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import { startLink } from '../bankLinks'
import {
  addCard,
  addCrypto,
  findMethod,
  makeDefault,
  removeMethod,
  setAccountNumber,
  setBillingAddress,
} from '../methods'
import { accountRecord, bankRecord } from '../records'
import { CHAINS, type Method, type Wallet, walletOf } from '../state'

const ONE_ACCOUNT = fields({ account_id: Id })
const BILLING = fields({ account_id: Id, player_address_id: Id })
/**
 * `account` must be there even without a billing address, because only the id inside it is
 * optional.
 */
const CARD = fields({
  account: fields({ default_billing_address_id: Optional(Id) }),
  card_detail: fields({
    card_number: Text(30),
    cvv: Text(4),
    expiration_date: Text(30),
    first_name: Text(100),
    last_name: Text(100),
  }),
})
const NUMBERS = fields({ account_id: Id, routing_number: Text(9), account_number: Text(17) })
const CRYPTO = fields({ crypto_detail: fields({ chain: OneOf(...CHAINS) }) })

export function accountRoutes(app: Routes, world: World) {
  const answer = (wallet: Wallet, method: Method) => ({
    account: accountRecord(world, wallet, method),
  })

  app.get('/v1/accounts/me', async request => {
    const wallet = walletOf(world, requirePlayer(world, request).player_id)
    // Methods stay in `wallet.methods` with the status 'inactive', so the list has to leave them
    // out. A method with any other status is shown.
    const kept = wallet.methods.filter(({ status }) => status !== 'inactive')
    return { accounts: kept.map(method => accountRecord(world, wallet, method)) }
  })

  app.get(
    '/v1/accounts/account/:account_id',
    { schema: { params: ONE_ACCOUNT } },
    async request => {
      const wallet = walletOf(world, requirePlayer(world, request).player_id)
      return answer(wallet, findMethod(wallet, request.params.account_id))
    },
  )

  app.post('/v1/accounts/account/card/add', { schema: { body: CARD } }, async request => {
    const player = requirePlayer(world, request)
    const wallet = walletOf(world, player.player_id)
    const { account, card_detail } = request.body
    const address = account.default_billing_address_id
    // The result isn't used, so the call matters only if it throws. It comes before `addCard` so
    // that a refused address leaves no new card in the wallet.
    if (address) findAddress(player, address)
    return answer(wallet, addCard(world, wallet, card_detail, address))
  })

  app.post('/v1/accounts/account/crypto/add', { schema: { body: CRYPTO } }, async request => {
    const wallet = walletOf(world, requirePlayer(world, request).player_id)
    return answer(wallet, addCrypto(world, wallet, request.body.crypto_detail.chain))
  })

  app.post('/v1/accounts/account/ach/details/add', { schema: { body: NUMBERS } }, async request => {
    const wallet = walletOf(world, requirePlayer(world, request).player_id)
    const { account_id, routing_number, account_number } = request.body
    const method = findMethod(wallet, account_id)
    setAccountNumber(method, routing_number, account_number)
    // The answer holds just the bank details, not the whole account. For a method without a bank
    // the key is missing from the JSON.
    return { ach_details: method.bank && bankRecord(method.bank) }
  })

  app.post('/v1/accounts/account/default', { schema: { body: ONE_ACCOUNT } }, async request => {
    const wallet = walletOf(world, requirePlayer(world, request).player_id)
    const method = findMethod(wallet, request.body.account_id)
    makeDefault(wallet, method)
    return answer(wallet, method)
  })

  app.post('/v1/accounts/account/address/default', { schema: { body: BILLING } }, async request => {
    const player = requirePlayer(world, request)
    const wallet = walletOf(world, player.player_id)
    const method = findMethod(wallet, request.body.account_id)
    // Takes the player and not the wallet, because addresses belong to the player, as in
    // `findAddress`.
    setBillingAddress(player, method, request.body.player_address_id)
    return answer(wallet, method)
  })

  app.post('/v1/accounts/account/remove', { schema: { body: ONE_ACCOUNT } }, async request => {
    const wallet = walletOf(world, requirePlayer(world, request).player_id)
    // The lookup comes first, so an id that it refuses removes nothing. The answer has no record
    // of the removed account.
    removeMethod(world, wallet, findMethod(wallet, request.body.account_id))
    return { result: 'success' }
  })

  app.post('/v1/accounts/account/ach/link', { schema: { body: BILLING } }, async request => {
    const player = requirePlayer(world, request)
    const { account_id, player_address_id } = request.body
    const origin = `${request.protocol}://${request.host}`
    const method = startLink(world, player, account_id, player_address_id, origin)
    // The player still has to visit the bank's page if the record has a `redirect_url`.
    return answer(walletOf(world, player.player_id), method)
  })

  // Starts the same link as `/v1/accounts/account/ach/link` and differs only in its answer: this
  // one says what to do next instead of returning the account. A change to how links start belongs
  // in `startLink`, so that both endpoints get it.
  app.post('/v2/wallet/link', { schema: { body: BILLING } }, async request => {
    const player = requirePlayer(world, request)
    const { account_id, player_address_id } = request.body
    const origin = `${request.protocol}://${request.host}`
    const method = startLink(world, player, account_id, player_address_id, origin)
    const { redirect_url } = method
    // A method without a `redirect_url` needs no visit to a page, so the app can treat it as
    // linked at once.
    return redirect_url ? { status: 'redirect', redirect_url } : { status: 'linked' }
  })
}

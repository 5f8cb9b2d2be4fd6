/*
 * Translates requests for orders, transactions and catalogue items into calls to the code for
 * transfers. A new order arrives in two halves, which are merged into one request for
 * `startTransfer`. Both halves of the answer come from the transfer that it returns, so they
 * describe the same state. Later requests find the transfer again in the requesting player's
 * wallet, by its transaction id or by the provider's reference.
 */
import {
  Cents,
  ExactText,
  fields,
  Id,
  List,
  Numeric,
  Optional,
  type Routes,
} from '@quorvex/service/http'
import { requirePlayer } from '@quorvex/service/players'
import { Refusal, type World } from '@quorvex/service/world'
import { findItem } from '../catalogue'
import { externalId, orderRecord, ordersPage, transactionRecord } from '../records'
import { walletOf } from '../state'
import { cancelTransfer, findTransfer, startTransfer } from '../transfers'

/**
 * The caller works out the fee: `total_amount` is `amount` plus the fee, as `makeTransfer` in the
 * seeds computes it.
 */
const ORDER = fields({
  item_order: fields({
    items: List(fields({ item_id: Id }), 1),
    amount: Cents,
    total_amount: Cents,
    location: Optional(fields({ latitude: Numeric, longitude: Numeric })),
  }),
  transaction: fields({
    account_id: Id,
    qv_client_id: Id,
    cvv: Optional(ExactText(4)),
    billing_address_id: Optional(Id),
  }),
})
const ONE_TRANSACTION = fields({ transaction_id: Id })

/**
 * Registers the endpoints for deposits and withdrawals. Each is an order for an item of the catalogue, with a
 * transaction that moves the money.
 */
export function transferRoutes(app: Routes, world: World) {
  itemRoutes(app, world)

  app.get(
    '/v1/orders/me',
    { schema: { querystring: fields({ offset: Optional(Numeric) }) } },
    async request => {
      const wallet = walletOf(world, requirePlayer(world, request).player_id)
      // `offset` counts pages, not orders. It is made a whole number of at least 0: 1.9 gives page
      // 1, and -3 or no offset gives page 0. A negative page would make `slice` count from the end
      // of the history.
      return ordersPage(world, wallet, Math.max(0, Math.floor(request.query.offset ?? 0)))
    },
  )

  app.post('/v1/orders/order/create', { schema: { body: ORDER } }, async request => {
    const player = requirePlayer(world, request)
    const { item_order, transaction } = request.body
    const [line] = item_order.items
    // Only the first item is used. An empty list has none, and is refused before anything starts.
    if (!line) throw new Refusal(400, '"items" is empty')
    // A missing `cvv` becomes an empty string, while a missing location or billing address stays
    // undefined.
    const wanted = {
      item_id: line.item_id,
      amount: item_order.amount,
      total: item_order.total_amount,
      location: item_order.location,
      account_id: transaction.account_id,
      client_id: transaction.qv_client_id,
      cvv: transaction.cvv ?? '',
      billing_address_id: transaction.billing_address_id,
    }
    // The origin is for transfers that send the player to a provider's page, whose URL must be
    // absolute.
    const transfer = startTransfer(world, player, wanted, `${request.protocol}://${request.host}`)
    return {
      item_order: orderRecord(world, transfer),
      transaction: transactionRecord(world, transfer),
    }
  })

  app.get(
    '/v1/transactions/transaction/:transaction_id',
    { schema: { params: ONE_TRANSACTION } },
    async request => {
      const wallet = walletOf(world, requirePlayer(world, request).player_id)
      const transfer = findTransfer(wallet, request.params.transaction_id)
      return { transaction: transactionRecord(world, transfer) }
    },
  )

  app.post(
    '/v1/transactions/transaction/cancel',
    { schema: { body: ONE_TRANSACTION } },
    async request => {
      const wallet = walletOf(world, requirePlayer(world, request).player_id)
      const transfer = findTransfer(wallet, request.body.transaction_id)
      // Works on the transfer itself, so the record below shows its state after the call.
      cancelTransfer(world, transfer)
      return { transaction: transactionRecord(world, transfer) }
    },
  )

  app.post(
    '/v1/transactions/transaction/paypal/capture',
    { schema: { body: fields({ external_id: Id }) } },
    async request => {
      const { transfers } = walletOf(world, requirePlayer(world, request).player_id)
      // Searches only the requesting player's transfers, and computes each reference from the
      // transaction id: transfer `abc` matches `QX-abc`.
      const transfer = transfers.find(other => externalId(other) === request.body.external_id)
      if (!transfer) throw new Refusal(404, 'There is no such transfer.')
      // Capturing moves no money here. The player's answer on the provider's page has already
      // changed the transfer, and this only reports the result, so asking again is harmless. A
      // transfer that was declined is also returned, with its status, and not refused.
      if (transfer.status === 'redirect')
        throw new Refusal(409, 'PayPal has not approved this yet.')
      return { transaction: transactionRecord(world, transfer) }
    },
  )
}

function itemRoutes(app: Routes, world: World) {
  app.get(
    '/v1/items/identifier/:identifier',
    { schema: { params: fields({ identifier: Id }) } },
    async request => {
      // The result isn't used: the call only makes sure that a player is asking. The catalogue is
      // the same for everybody.
      requirePlayer(world, request)
      return { item: findItem('identifier', request.params.identifier) }
    },
  )

  app.get(
    '/v1/items/item/:item_id',
    { schema: { params: fields({ item_id: Id }) } },
    async request => {
      requirePlayer(world, request)
      return { item: findItem('item_id', request.params.item_id) }
    },
  )

  app.post(
    '/v1/items/bulk/get',
    { schema: { body: fields({ item_ids: List(Id, 100) }) } },
    async request => {
      requirePlayer(world, request)
      // Keeps the order of the ids, and repeats an item whose id comes twice.
      return { items: request.body.item_ids.map(item_id => findItem('item_id', item_id)) }
    },
  )
}

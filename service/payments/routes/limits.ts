/*
 * Connects HTTP requests about limits to the functions in `../limits` and `../spendingLimits`,
 * which hold the rules. Handlers find the wallet of the requesting player and, if the request
 * names an account, the method in that wallet. After a change the answer is read back from the
 * state, so the app sees what was kept and not just what it sent.
 */
import { Cents, fields, Id, Numeric, type Routes } from '@quorvex/service/http'
import { requirePlayer } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import { depositLimitRecord, withdrawLimitRecord } from '../limits'
import { findMethod } from '../methods'
import {
  limitRecord,
  pauseMethod,
  pauseRecord,
  removeSpendingLimit,
  setSpendingLimit,
} from '../spendingLimits'
import { walletOf } from '../state'

const ONE_ACCOUNT = fields({ account_id: Id })
/**
 * The body wraps its fields in `account_limit`, the key under which the answers return the limit.
 * Pauses do the same with `account_snooze`.
 */
const LIMIT = fields({
  account_limit: fields({ account_id: Id, limit_amount: Cents, limit_days: Numeric }),
})
/**
 * A limit is removed by its own id, not by that of its account. `removeSpendingLimit` therefore
 * gets the whole wallet to search, while the other changes here start from a method.
 */
const ONE_LIMIT = fields({ account_limit_id: Id })
const PAUSE = fields({ account_snooze: fields({ account_id: Id, snooze_days: Numeric }) })

/**
 * Registers the endpoints for the service's limits, and for the limits and pauses that players set for
 * themselves.
 */
export function limitRoutes(app: Routes, world: World) {
  app.get('/v1/limits/deposit/me', async request => ({
    deposit_limit: depositLimitRecord(
      world,
      walletOf(world, requirePlayer(world, request).player_id),
    ),
  }))

  app.get('/v1/limits/withdraw/me', async request => ({
    withdraw_limit: withdrawLimitRecord(
      world,
      walletOf(world, requirePlayer(world, request).player_id),
    ),
  }))

  app.get('/v1/limits/account/:account_id', { schema: { params: ONE_ACCOUNT } }, async request => {
    const wallet = walletOf(world, requirePlayer(world, request).player_id)
    const method = findMethod(wallet, request.params.account_id)
    return { account_limit: limitRecord(world, wallet, method) }
  })

  app.post('/v1/limits/account/create', { schema: { body: LIMIT } }, async request => {
    const wallet = walletOf(world, requirePlayer(world, request).player_id)
    const { account_id, limit_amount, limit_days } = request.body.account_limit
    const method = findMethod(wallet, account_id)
    setSpendingLimit(world, method, limit_amount, limit_days)
    // Must come after `setSpendingLimit`, or the answer would describe the limit from before the
    // request.
    return { account_limit: limitRecord(world, wallet, method) }
  })

  app.post('/v1/limits/account/remove', { schema: { body: ONE_LIMIT } }, async request => {
    const wallet = walletOf(world, requirePlayer(world, request).player_id)
    removeSpendingLimit(world, wallet, request.body.account_limit_id)
    return { result: 'success' }
  })

  app.get('/v1/snoozes/account/:account_id', { schema: { params: ONE_ACCOUNT } }, async request => {
    const wallet = walletOf(world, requirePlayer(world, request).player_id)
    // A pause is described from the method alone, while `limitRecord` also needs the wallet.
    return { account_snooze: pauseRecord(world, findMethod(wallet, request.params.account_id)) }
  })

  app.post('/v1/snoozes/account/create', { schema: { body: PAUSE } }, async request => {
    const wallet = walletOf(world, requirePlayer(world, request).player_id)
    const { account_id, snooze_days } = request.body.account_snooze
    const method = findMethod(wallet, account_id)
    pauseMethod(world, method, snooze_days)
    return { account_snooze: pauseRecord(world, method) }
  })
}

/*
 * Turns operations on markets and orders into named actions of an AdminCrudClient. The classes
 * keep nothing but that client, whose base path decides which resource is addressed, so each must
 * be given a client for the matching resource. Results and errors come back as the client delivers
 * them.
 */
import type { ContestType, Id, JsonObject } from '../transport/wire'
import type { AdminCrudClient } from './client'

export class MarketAdminActions {
  constructor(readonly client: AdminCrudClient) {}

  getContestSummary(contest_id: Id, contest_type: ContestType) {
    return this.client.getGlobalAction('contest-summary', { contest_id, contest_type })
  }

  getResolveContext(id: Id, contest_id: Id, contest_type: ContestType) {
    return this.client.getAction(id, 'resolve-context', { contest_id, contest_type })
  }

  resolve(id: Id, result?: JsonObject) {
    return this.client.action(id, 'resolve', result)
  }

  rollback(id: Id, result?: JsonObject) {
    return this.client.action(id, 'rollback', result)
  }
}

export class OrderAdminActions {
  constructor(readonly client: AdminCrudClient) {}

  resolve(id: Id, result?: JsonObject) {
    return this.client.action(id, 'resolve', result)
  }

  /**
   * Unlike the market rollback, this sends the contest and market that the order belongs to, not a
   * free-form result.
   */
  rollback(id: Id, contest_id: Id, contest_type: ContestType, market_id: Id) {
    return this.client.action(id, 'rollback', { contest_id, contest_type, market_id })
  }

  cancel(id: Id) {
    return this.client.action(id, 'cancel', {})
  }

  expire(id: Id, contest_id: Id, contest_type: ContestType, market_id: Id) {
    return this.client.action(id, 'expire', { contest_id, contest_type, market_id })
  }
}

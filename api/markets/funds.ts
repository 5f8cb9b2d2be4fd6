/** Funds: investors pool their money, and a manager trades with it. */
import { serverMessage } from '../transport/errorHandlers'
import { path } from '../transport/path'
import { service } from '../transport/service'
import type { Id, JsonObject, MarketType } from '../transport/wire'

/**
 * Created once when the module loads and shared by the functions below, with the same service key
 * as the flash market requests.
 */
const markets = service('MK_SVC_API')

export function getMyFunds(offset?: number) {
  return markets.get('/v1/funds/me/active', { offset }).catch(serverMessage('Unable to get funds'))
}

export function getFundById(fund_id: Id) {
  return markets.get(path`/v1/funds/fund/${fund_id}`).catch(serverMessage('Unable to get fund'))
}

/**
 * The parameter names double as the keys of the request body, so renaming one changes what the
 * service receives.
 */
export function createFund(name: string, minimum_investment: number, market_type: MarketType) {
  return markets
    .post('/v1/funds/fund/create', { name, minimum_investment, market_type })
    .catch(serverMessage('Unable to create fund'))
}

/**
 * The name and the minimum have separate endpoints. Changing both takes two requests, and one can
 * succeed while the other fails.
 */
export function updateFundName(fund_id: Id, name: string) {
  return markets
    .post('/v1/funds/fund/update/name', { fund_id, name })
    .catch(serverMessage('Unable to update fund name'))
}

export function updateFundMinimum(fund_id: Id, minimum_investment: number) {
  return markets
    .post('/v1/funds/fund/update/min', { fund_id, minimum_investment })
    .catch(serverMessage('Unable to update fund minimum'))
}

export function addOrdersToFund(fund_id: Id, orders: JsonObject[]) {
  return markets
    .post('/v1/funds/fund/orders/add', { fund_id, orders })
    .catch(serverMessage('Unable to add orders to fund'))
}

/**
 * Lists requests by fund, whereas approveRequest and declineRequest take the id of a single
 * funding request.
 */
export function getFundingRequestsByFundId(fund_id: Id) {
  return markets
    .get(path`/v1/funds/requests/fund/${fund_id}`)
    .catch(serverMessage('Unable to get funding requests'))
}

/**
 * Only creates a request for the deposit. It is then settled by approveRequest or declineRequest,
 * which identify it by `funding_request_id` and not by the fund.
 */
export function depositRequest(fund_id: Id, amount: number) {
  return markets
    .post('/v1/funds/deposit/request/create', { fund_id, amount })
    .catch(serverMessage('Unable to create deposit request'))
}

export function approveRequest(funding_request_id: Id) {
  return markets
    .post('/v1/funds/deposit/request/approve', { funding_request_id })
    .catch(serverMessage('Unable to approve request'))
}

export function declineRequest(funding_request_id: Id) {
  return markets
    .post('/v1/funds/deposit/request/decline', { funding_request_id })
    .catch(serverMessage('Unable to decline request'))
}

/**
 * Takes the same arguments and sends the same body as layoffCapital. Only the last path segment
 * tells the two apart, so the compiler can't catch a mix-up.
 */
export function workCapital(fund_id: Id, amount: number) {
  return markets
    .post('/v1/funds/capital/work', { fund_id, amount })
    .catch(serverMessage('Unable to work capital'))
}

export function layoffCapital(fund_id: Id, amount: number) {
  return markets
    .post('/v1/funds/capital/layoff', { fund_id, amount })
    .catch(serverMessage('Unable to layoff capital'))
}

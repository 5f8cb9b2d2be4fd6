/*
 * Looks up companies through the auth service, for the signed-in player, by search or by id. Each
 * function makes one request with its own failure message.
 */
import { serverMessage } from './transport/errorHandlers'
import { path } from './transport/path'
import { service } from './transport/service'

const auth = service('AUTH_SVC_API')

export function getMyCompanies() {
  return auth.get('/v1/companies/me').catch(serverMessage('Failed to get companies'))
}

/**
 * Offset has no default, so callers must pass 0 for the start.
 */
export function searchCompanies(search_value: string, offset: number) {
  return auth
    .post('/v1/companies/search', { search_value, offset })
    .catch(serverMessage('Failed to search companies'))
}

/**
 * Gets several companies in one request, instead of one getCompanyById call each.
 */
export function getCompaniesByIds(company_ids: string[]) {
  return auth
    .post('/v1/companies/bulk/get', { company_ids })
    .catch(serverMessage('Failed to get companies by IDs'))
}

export function getCompanyById(company_id: string) {
  return auth
    .get(path`/v1/companies/company/id/${company_id}`)
    .catch(serverMessage('Failed to get company by ID'))
}

/** A notice that the app shows to everyone while it is active. */
export type Alert = {
  app_alert_id: string
  title: string
  message: string
  status: 'active' | 'inactive'
  create_datetime: string
}

/** Describes an alert's fields, so that an administrator's form can be built from it. */
export const ALERT_SCHEMA = {
  resource: 'app-alerts',
  id: 'app_alert_id',
  fields: [
    { name: 'title', type: 'text', required: true },
    { name: 'message', type: 'text', required: true },
    { name: 'status', type: 'choice', options: ['active', 'inactive'] },
  ],
}

type Listing = {
  page: number
  limit: number
  search: string
  sortBy: string
  descending: boolean
}

/** Returns one page of the alerts, and the number of all that match the search. */
export function listAlerts(alerts: Iterable<Alert>, listing: Listing) {
  const { page, limit, search, sortBy, descending } = listing
  const wanted = search.toLowerCase()
  const found = [...alerts].filter(({ title, message }) =>
    `${title} ${message}`.toLowerCase().includes(wanted),
  )
  const sortValue = (alert: Record<string, string>) => alert[sortBy] ?? ''
  found.sort((a, b) => sortValue(a).localeCompare(sortValue(b)) * (descending ? -1 : 1))
  return { data: found.slice((page - 1) * limit, page * limit), total: found.length }
}

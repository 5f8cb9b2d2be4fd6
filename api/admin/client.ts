import type { ServiceBase } from '../transport/environment'
import { getEndpoints } from '../transport/environment'
import { path } from '../transport/path'
import { whenSet } from '../transport/query'
import { service } from '../transport/service'
import type { Details, Id } from '../transport/wire'

export type AdminServiceKey = Exclude<ServiceBase, 'ANALYTICS_SVC_API'>

export type AdminListOptions = {
  page?: number
  limit?: number
  sort_by?: string
  sort_dir?: string
  search?: string
  filters?: Details
}

/**
 * Reads and edits one admin resource of a service, such as "players". Throws the HTTP client's errors
 * unchanged.
 */
export class AdminCrudClient {
  constructor(
    readonly serviceKey: AdminServiceKey,
    readonly basePath: string,
  ) {}

  getUrl(): string {
    return getEndpoints()[this.serviceKey] + this.basePath
  }

  getAll({ page, limit, sort_by, sort_dir, search, filters }: AdminListOptions = {}) {
    const query = { page, limit, sort_by, sort_dir, search, filters: JSON.stringify(filters) }
    return this.service.get(this.basePath, whenSet(query))
  }

  getById(id: Id) {
    return this.service.get(this.at(path`/${id}`))
  }

  create(record: Details) {
    return this.service.post(this.basePath, record)
  }

  update(id: Id, changes: Details) {
    return this.service.put(this.at(path`/${id}`), changes)
  }

  delete(id: Id) {
    return this.service.del(this.at(path`/${id}`))
  }

  async getSchema(): Promise<unknown> {
    return ((await this.service.get(`${this.basePath}/schema`)) as { data?: unknown }).data
  }

  action(id: Id, name: string, body?: Details) {
    return this.service.post(this.at(path`/${id}/${name}`), body)
  }

  getAction(id: Id, name: string, query?: Details) {
    return this.service.get(this.at(path`/${id}/${name}`), query)
  }

  globalAction(name: string, body?: Details) {
    return this.service.post(this.at(path`/${name}`), body)
  }

  getGlobalAction(name: string, query?: Details) {
    return this.service.get(this.at(path`/${name}`), query)
  }

  private get service() {
    return service(this.serviceKey)
  }

  private at(segments: () => string) {
    return () => this.basePath + segments()
  }
}

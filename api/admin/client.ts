/*
 * Gives admin screens one set of read, edit and action requests for any resource, chosen by a
 * service key and a base path. Methods add their segments to the base path and send the request
 * through the service looked up for that key. The client itself caches nothing.
 */
import type { ServiceBase } from '../transport/environment'
import { getEndpoints } from '../transport/environment'
import { omitEmpty } from '../transport/omitEmpty'
import { path } from '../transport/path'
import { service } from '../transport/service'
import type { Id, JsonObject } from '../transport/wire'

export type AdminServiceKey = Exclude<ServiceBase, 'ANALYTICS_SVC_API'>

export type AdminListOptions = {
  page?: number
  limit?: number
  sort_by?: string
  sort_dir?: string
  search?: string
  filters?: JsonObject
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
    // Filters travel as one JSON text: { a: 1 } becomes {"a":1}. Omitted filters stay undefined,
    // since JSON.stringify returns undefined for them.
    const query = { page, limit, sort_by, sort_dir, search, filters: JSON.stringify(filters) }
    return this.service.get(this.basePath, omitEmpty(query))
  }

  getById(id: Id) {
    return this.service.get(this.pathTo(path`/${id}`))
  }

  create(record: JsonObject) {
    return this.service.post(this.basePath, record)
  }

  update(id: Id, changes: JsonObject) {
    return this.service.put(this.pathTo(path`/${id}`), changes)
  }

  delete(id: Id) {
    return this.service.del(this.pathTo(path`/${id}`))
  }

  async getSchema(): Promise<unknown> {
    return ((await this.service.get(`${this.basePath}/schema`)) as { data?: unknown }).data
  }

  action(id: Id, name: string, body?: JsonObject) {
    return this.service.post(this.pathTo(path`/${id}/${name}`), body)
  }

  getAction(id: Id, name: string, query?: JsonObject) {
    return this.service.get(this.pathTo(path`/${id}/${name}`), query)
  }

  globalAction(name: string, body?: JsonObject) {
    return this.service.post(this.pathTo(path`/${name}`), body)
  }

  getGlobalAction(name: string, query?: JsonObject) {
    // The name stands where getById puts an id, directly after the base path.
    return this.service.get(this.pathTo(path`/${name}`), query)
  }

  private get service() {
    return service(this.serviceKey)
  }

  private pathTo(segments: () => string) {
    // Returns a function, so the path is put together only when the service calls it.
    return () => this.basePath + segments()
  }
}

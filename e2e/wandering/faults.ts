import type { APIResponse, BrowserContext, Request, Route } from '@playwright/test'
import { isRead } from '../heldRequests'
import { SERVICE } from '../sites'
import type { Chance } from './random'

const BACK_ENDS = ['players', 'markets', 'events', 'competitions', 'social', 'payments']

/** Faults that can happen to a request. `send` has the service process it. */
const FAULTS: Record<string, (route: Route, send: () => Promise<unknown>) => Promise<unknown>> = {
  'hang for seconds': async route => {
    await new Promise(resolve => setTimeout(resolve, 6_000))
    await route.continue()
  },
  'fail before the service has processed them': route =>
    route.fulfill({ status: 500, json: {}, headers: CORS_HEADERS }),
  'fail after the service has processed them': async (route, send) => {
    await send()
    await route.fulfill({ status: 500, json: {}, headers: CORS_HEADERS })
  },
  'lose their responses': async (route, send) => {
    await send()
    await route.abort('connectionreset')
  },
  'get the response {}': async (route, send) => {
    await send()
    await route.fulfill({ json: {}, headers: CORS_HEADERS })
  },
  'get the response null': async (route, send) => {
    await send()
    await route.fulfill({ body: 'null', contentType: 'application/json', headers: CORS_HEADERS })
  },
}

/** Lets the page read the response, which comes from another origin. */
const CORS_HEADERS = { 'access-control-allow-origin': '*' }

type Fault = (
  context: BrowserContext,
  origin: string,
  chance: Chance,
  /** Receives the service's real response, whatever the page gets. */
  hear: (request: Request, answer?: APIResponse) => Promise<void>,
) => Promise<{ description: string; end: () => Promise<unknown> }>

/**
 * Makes a few requests to one of the back ends fail. Returns a description, and a function that ends the
 * fault.
 */
export const failRequests: Fault = async (context, origin, chance, hear) => {
  const backEnd = chance.pick(BACK_ENDS)
  const [mishap, happen] = chance.pick(Object.entries(FAULTS))
  let left = chance.between(1, 4)
  const path = `${SERVICE}/${backEnd}/**`
  const meet = async (route: Route) => {
    if (route.request().method() === 'OPTIONS' || left-- <= 0) return route.continue()
    const url = route.request().url().replace(SERVICE, origin)
    const send = async () => hear(route.request(), await route.fetch({ url }))
    // This fails if the page has been closed meanwhile.
    await happen(route, send).catch(() => undefined)
  }
  await context.route(path, meet)
  return {
    description: `${left} requests to ${backEnd} ${mishap}`,
    end: () => context.unroute(path, meet),
  }
}

/**
 * The service processes each write at once, but the page gets the response seconds later. Meanwhile the
 * player presses other controls.
 */
export const delayWriteResponses: Fault = async (context, origin, chance, hear) => {
  const delay = chance.between(2_000, 7_000)
  const path = `${SERVICE}/**`
  const meet = async (route: Route) => {
    const request = route.request()
    if (['GET', 'OPTIONS'].includes(request.method())) return route.fallback()
    const response = await route.fetch({ url: request.url().replace(SERVICE, origin) })
    await hear(request, response)
    await new Promise(resolve => setTimeout(resolve, delay))
    await route.fulfill({ response })
  }
  // This fails if the page has been closed meanwhile.
  const meetAnyhow = (route: Route) => meet(route).catch(() => undefined)
  await context.route(path, meetAnyhow)
  return {
    description: `responses to writes come ${delay} ms late`,
    end: () => context.unroute(path, meetAnyhow),
  }
}

const WRITE = /\/(place|sell|cancel|accept|decline|take|make|create|join|enter|bid|buy|stake)$/

/**
 * The service responds to writes at once, but for a few seconds after each one all reads are late or fail. So
 * the page can't refetch what the write has changed.
 */
export const delayReadsAfterWrites: Fault = async (context, _origin, chance) => {
  const delay = chance.between(2_000, 5_000)
  const isFailing = chance.happens(0.5)
  const path = `${SERVICE}/**`
  let until = 0
  const meet = async (route: Route) => {
    const request = route.request()
    if (request.method() === 'POST' && WRITE.test(request.url())) until = Date.now() + delay
    if (!isRead(request) || Date.now() > until) return route.fallback()
    if (isFailing) return route.fulfill({ status: 503, json: {}, headers: CORS_HEADERS })
    await new Promise(resolve => setTimeout(resolve, delay))
    return route.fallback()
  }
  // This fails if the page has been closed meanwhile.
  const meetAnyhow = (route: Route) => meet(route).catch(() => undefined)
  await context.route(path, meetAnyhow)
  return {
    description: `after each write, reads ${isFailing ? 'fail' : 'wait'} for ${delay} ms`,
    end: () => context.unroute(path, meetAnyhow),
  }
}

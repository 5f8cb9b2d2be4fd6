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
  recordResponse: (request: Request, response?: APIResponse) => Promise<void>,
) => Promise<{ description: string; end: () => Promise<unknown> }>

/**
 * Makes a few requests to one of the back ends fail. Returns a description, and a function that ends the
 * fault.
 */
export const failRequests: Fault = async (context, origin, chance, recordResponse) => {
  const backEnd = chance.pick(BACK_ENDS)
  const [faultName, applyFault] = chance.pick(Object.entries(FAULTS))
  let left = chance.between(1, 4)
  const path = `${SERVICE}/${backEnd}/**`
  const handleRoute = async (route: Route) => {
    if (route.request().method() === 'OPTIONS' || left-- <= 0) return route.continue()
    const url = route.request().url().replace(SERVICE, origin)
    const send = async () => recordResponse(route.request(), await route.fetch({ url }))
    // This fails if the page has been closed meanwhile.
    await applyFault(route, send).catch(() => undefined)
  }
  await context.route(path, handleRoute)
  return {
    description: `${left} requests to ${backEnd} ${faultName}`,
    end: () => context.unroute(path, handleRoute),
  }
}

/**
 * The service processes each write at once, but the page gets the response seconds later. Meanwhile the
 * player presses other controls.
 */
export const delayWriteResponses: Fault = async (context, origin, chance, recordResponse) => {
  const delay = chance.between(2_000, 7_000)
  const path = `${SERVICE}/**`
  const handleRoute = async (route: Route) => {
    const request = route.request()
    if (['GET', 'OPTIONS'].includes(request.method())) return route.fallback()
    const response = await route.fetch({ url: request.url().replace(SERVICE, origin) })
    await recordResponse(request, response)
    await new Promise(resolve => setTimeout(resolve, delay))
    await route.fulfill({ response })
  }
  // This fails if the page has been closed meanwhile.
  const handleRouteSafely = (route: Route) => handleRoute(route).catch(() => undefined)
  await context.route(path, handleRouteSafely)
  return {
    description: `responses to writes come ${delay} ms late`,
    end: () => context.unroute(path, handleRouteSafely),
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
  const handleRoute = async (route: Route) => {
    const request = route.request()
    if (request.method() === 'POST' && WRITE.test(request.url())) until = Date.now() + delay
    if (!isRead(request) || Date.now() > until) return route.fallback()
    if (isFailing) return route.fulfill({ status: 503, json: {}, headers: CORS_HEADERS })
    await new Promise(resolve => setTimeout(resolve, delay))
    return route.fallback()
  }
  // This fails if the page has been closed meanwhile.
  const handleRouteSafely = (route: Route) => handleRoute(route).catch(() => undefined)
  await context.route(path, handleRouteSafely)
  return {
    description: `after each write, reads ${isFailing ? 'fail' : 'wait'} for ${delay} ms`,
    end: () => context.unroute(path, handleRouteSafely),
  }
}

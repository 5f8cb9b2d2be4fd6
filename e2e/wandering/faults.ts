import type { APIResponse, BrowserContext, Request, Route } from '@playwright/test'
import { SERVICE } from '../sites'
import type { Chance } from './random'

const BACK_ENDS = ['players', 'markets', 'events', 'competitions', 'social', 'payments']

/** What can happen to a call. `send` has the service do its work and gives the answer. */
const MISHAPS: Record<string, (route: Route, send: () => Promise<unknown>) => Promise<unknown>> = {
  'hang for seconds': async route => {
    await new Promise(resolve => setTimeout(resolve, 6_000))
    await route.continue()
  },
  'fail before the work': route => route.fulfill({ status: 500, json: {}, headers: OPEN }),
  'fail after the work': async (route, send) => {
    await send()
    await route.fulfill({ status: 500, json: {}, headers: OPEN })
  },
  'lose their answers': async (route, send) => {
    await send()
    await route.abort('connectionreset')
  },
  'answer {}': async (route, send) => {
    await send()
    await route.fulfill({ json: {}, headers: OPEN })
  },
  'answer null': async (route, send) => {
    await send()
    await route.fulfill({ body: 'null', contentType: 'application/json', headers: OPEN })
  },
}

/** Pages of other origins may read it. */
const OPEN = { 'access-control-allow-origin': '*' }

/** Lets some of the calls to one back end go wrong, and gives the words for it and the way back. */
export async function breakCalls(
  context: BrowserContext,
  origin: string,
  chance: Chance,
  /** Learns what the service answered really. */
  hear: (request: Request, answer?: APIResponse) => Promise<void>,
) {
  const backEnd = chance.pick(BACK_ENDS)
  const [mishap, happen] = chance.pick(Object.entries(MISHAPS))
  let left = chance.between(1, 4)
  const path = `${SERVICE}/${backEnd}/**`
  const meet = async (route: Route) => {
    if (route.request().method() === 'OPTIONS' || left-- <= 0) return route.continue()
    const url = route.request().url().replace(SERVICE, origin)
    const send = async () => hear(route.request(), await route.fetch({ url }))
    // A page that is gone by then needs no answer.
    await happen(route, send).catch(() => undefined)
  }
  await context.route(path, meet)
  return {
    told: `${left} calls to ${backEnd} ${mishap}`,
    mend: () => context.unroute(path, meet),
  }
}

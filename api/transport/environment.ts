import { CLIENT_API_KEY, LINKS_ORIGIN, PROXY_ORIGIN, VOUCHED_APP_ID } from '@quorvex/settings'

export type EnvironmentName = 'DEVELOPMENT' | 'STAGING' | 'PRODUCTION' | 'PRODUCTION_PROXY'

/** The URLs and keys of one environment. The URLs have no trailing "/", because paths are appended to them. */
export type EnvironmentEndpoints = {
  AUTH_SVC_API: string
  MK_SVC_API: string
  EVENT_SVC_API: string
  TP_SVC_API: string
  WALLET_SVC_API: string
  SOCIAL_SVC_API: string
  ANALYTICS_SVC_API: string
  WS_SVC_API: string
  CLIENT_API_KEY: string
  VOUCH_ID: string
  VOUCHED_CALLBACK_URL: string
  VOUCHED_SANDBOX: boolean
  BOT_SVC_API: string
  BR_SVC_API: string
  LOCATION_API: string
  PAYPAL_CLIENT_ID: string
}

export type ServiceBase =
  | 'AUTH_SVC_API'
  | 'MK_SVC_API'
  | 'EVENT_SVC_API'
  | 'TP_SVC_API'
  | 'WALLET_SVC_API'
  | 'SOCIAL_SVC_API'
  | 'ANALYTICS_SVC_API'

const VOUCH_HOOK = '/v1/players/vouch/hook'

const sharedEndpoints = {
  ANALYTICS_SVC_API: LINKS_ORIGIN,
  BOT_SVC_API: `${PROXY_ORIGIN}/bots`,
  CLIENT_API_KEY,
  // Not needed: the device reports its own position, and the payments service provides the PayPal page.
  LOCATION_API: '',
  PAYPAL_CLIENT_ID: '',
  VOUCH_ID: VOUCHED_APP_ID,
}

/** Returns the endpoints of a hosted environment, in which each service has a subdomain. */
function hostedEndpoints(domain: string, sandbox: boolean): EnvironmentEndpoints {
  return {
    ...sharedEndpoints,
    AUTH_SVC_API: `https://auth.${domain}`,
    MK_SVC_API: `https://markets.${domain}`,
    EVENT_SVC_API: `https://events.${domain}`,
    TP_SVC_API: `https://competitions.${domain}`,
    WALLET_SVC_API: `https://payments.${domain}`,
    SOCIAL_SVC_API: `https://social.${domain}`,
    WS_SVC_API: `wss://socket.${domain}`,
    VOUCHED_CALLBACK_URL: `https://auth.${domain}${VOUCH_HOOK}`,
    VOUCHED_SANDBOX: sandbox,
    BR_SVC_API: 'http://127.0.0.1:5001',
  }
}

/**
 * `getEndpoints` returns these objects themselves. So a URL that is changed in them applies from the next
 * request.
 */
export const ENVIRONMENT_ENDPOINTS: Record<EnvironmentName, EnvironmentEndpoints> = {
  DEVELOPMENT: {
    ...sharedEndpoints,
    AUTH_SVC_API: 'http://localhost:5000',
    MK_SVC_API: 'http://localhost:3001',
    EVENT_SVC_API: 'http://localhost:3002',
    TP_SVC_API: 'http://localhost:3006',
    WALLET_SVC_API: 'http://localhost:3010',
    SOCIAL_SVC_API: 'http://localhost:3011',
    WS_SVC_API: 'ws://localhost:3000',
    VOUCHED_CALLBACK_URL: `https://tunnel.quorvex.example${VOUCH_HOOK}`,
    VOUCHED_SANDBOX: true,
    BR_SVC_API: 'http://localhost:5000',
  },
  STAGING: hostedEndpoints('staging.quorvex.example', true),
  PRODUCTION: hostedEndpoints('quorvex.example', false),
  PRODUCTION_PROXY: {
    ...sharedEndpoints,
    AUTH_SVC_API: `${PROXY_ORIGIN}/players`,
    EVENT_SVC_API: `${PROXY_ORIGIN}/events`,
    MK_SVC_API: `${PROXY_ORIGIN}/markets`,
    TP_SVC_API: `${PROXY_ORIGIN}/competitions`,
    SOCIAL_SVC_API: `${PROXY_ORIGIN}/social`,
    WALLET_SVC_API: `${PROXY_ORIGIN}/payments`,
    // http becomes ws and https becomes wss.
    WS_SVC_API: PROXY_ORIGIN.replace(/^http/, 'ws'),
    VOUCHED_CALLBACK_URL: `${PROXY_ORIGIN}/players${VOUCH_HOOK}`,
    VOUCHED_SANDBOX: false,
    BR_SVC_API: 'http://127.0.0.1:5001',
  },
}

let currentEndpoints: EnvironmentEndpoints | undefined

export function setEnvironment(env: EnvironmentName) {
  currentEndpoints = ENVIRONMENT_ENDPOINTS[env]
}

export function getEndpoints(): EnvironmentEndpoints {
  if (!currentEndpoints) throw new Error('The session has not started in a known environment')
  return currentEndpoints
}

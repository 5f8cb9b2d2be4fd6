/**
 * Build settings. Most can be set by an `EXPO_PUBLIC_…` environment variable when the app is built. The
 * defaults point to the local service, so that a fresh checkout runs without any. Always write
 * `process.env.EXPO_PUBLIC_…` out in full: the bundler replaces exactly this text by the variable's value.
 */

/** The environment whose services the app talks to. */
export const API_ENV = 'PRODUCTION_PROXY'

/** The proxy through which the app reaches all six services and the socket. */
export const PROXY_ORIGIN = process.env.EXPO_PUBLIC_PROXY_ORIGIN || 'http://localhost:4000'

export const CLIENT_API_KEY =
  process.env.EXPO_PUBLIC_CLIENT_API_KEY || 'localservicekey00000000000000000'

/** URLs of the links service and of the image host. By default, the local service plays both. */
export const LINKS_ORIGIN = process.env.EXPO_PUBLIC_LINKS_ORIGIN || `${PROXY_ORIGIN}/links`
export const IMAGE_HOST = process.env.EXPO_PUBLIC_IMAGE_HOST || `${PROXY_ORIGIN}/images`
export const IMAGE_ACCOUNT = process.env.EXPO_PUBLIC_IMAGE_ACCOUNT || 'quorvex'
export const IMAGE_PRESET = process.env.EXPO_PUBLIC_IMAGE_PRESET || 'app-uploads'

/**
 * For requests to the partner that provides liquidity: the id of this app, and the id of the partner whose
 * offers it requests.
 */
export const LIQUIDITY_REQUESTER_ID =
  process.env.EXPO_PUBLIC_LIQUIDITY_REQUESTER_ID || 'qv-0000000000000-local00-1'
export const LIQUIDITY_FILLER_ID =
  process.env.EXPO_PUBLIC_LIQUIDITY_FILLER_ID || 'qv-0000000000000-local00-2'

/** Application key of the photo ID check. If it is empty, the app says that the check isn't configured. */
export const VOUCHED_APP_ID = process.env.EXPO_PUBLIC_VOUCHED_APP_ID ?? 'localphotoid'
export const VOUCHED_SANDBOX = false
/** The script of the photo ID check. It runs in a page of its own, inside the app. */
export const VOUCHED_PLUGIN_SRC =
  process.env.EXPO_PUBLIC_VOUCHED_PLUGIN_SRC || `${PROXY_ORIGIN}/providers/photo-id.js`
/**
 * In browsers, the photo ID check runs in an iframe with this URL. Its origin must differ from the app's, so
 * that the check's script can use the camera and a storage, but can't read the app's data.
 */
export const VOUCHED_FRAME_URL =
  process.env.EXPO_PUBLIC_VOUCHED_FRAME_URL || `${PROXY_ORIGIN}/providers/photo-id`

/** The referral code of players who come without one. If the variable is empty, they have none. */
export const DEFAULT_REFERRAL_CODE = process.env.EXPO_PUBLIC_DEFAULT_REFERRAL_CODE ?? 'kickoff'

/** The origin of links to the app. */
export const WEB_ORIGIN = process.env.EXPO_PUBLIC_WEB_ORIGIN || 'http://localhost:8081'
/** The public web site, with the terms of use. */
export const SITE_ORIGIN = process.env.EXPO_PUBLIC_SITE_ORIGIN || `${PROXY_ORIGIN}/site`
/** The page on which the provider of bank links explains how it protects accounts. */
export const BANK_LINK_SAFETY_URL =
  process.env.EXPO_PUBLIC_BANK_LINK_SAFETY_URL || 'https://plaid.com/safety/'
export const SUPPORT_EMAIL = process.env.EXPO_PUBLIC_SUPPORT_EMAIL || 'support@quorvex.example'
export const SUPPORT_URL = process.env.EXPO_PUBLIC_SUPPORT_URL || 'https://help.quorvex.example'

/**
 * Simulates a phone's features, such as push notifications and contacts, in the browser. For tests and
 * demonstrations, never for a release.
 */
export const SCRIPTED_DEVICE = process.env.EXPO_PUBLIC_SCRIPTED_DEVICE === '1'

/** Whether this is a build of the design system's gallery instead of the app. */
export const IS_GALLERY = Boolean(process.env.EXPO_PUBLIC_APP_ROOT)

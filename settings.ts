/**
 * The build settings. Each can be set as an `EXPO_PUBLIC_…` variable when the app is built;
 * the defaults reach the local service, so a fresh checkout runs as it is.
 * The bundler replaces each `process.env.EXPO_PUBLIC_…` by its value: the names stay written out.
 */

/** The environment whose services the app talks to. */
export const API_ENV = 'PRODUCTION_PROXY'

/** The one origin in front of the six services and the socket. */
export const PROXY_ORIGIN = process.env.EXPO_PUBLIC_PROXY_ORIGIN || 'http://localhost:4000'

export const CLIENT_API_KEY =
  process.env.EXPO_PUBLIC_CLIENT_API_KEY || 'localservicekey00000000000000000'

/** Hosts of the links service and the image host; the local service plays both. */
export const LINKS_ORIGIN = process.env.EXPO_PUBLIC_LINKS_ORIGIN || `${PROXY_ORIGIN}/links`
export const IMAGE_HOST = process.env.EXPO_PUBLIC_IMAGE_HOST || `${PROXY_ORIGIN}/images`
export const IMAGE_ACCOUNT = process.env.EXPO_PUBLIC_IMAGE_ACCOUNT || 'quorvex'
export const IMAGE_PRESET = process.env.EXPO_PUBLIC_IMAGE_PRESET || 'app-uploads'

/** Who asks the partner liquidity service, and which partner's offers it is asked for. */
export const LIQUIDITY_REQUESTER_ID =
  process.env.EXPO_PUBLIC_LIQUIDITY_REQUESTER_ID || 'qv-0000000000000-local00-1'
export const LIQUIDITY_FILLER_ID =
  process.env.EXPO_PUBLIC_LIQUIDITY_FILLER_ID || 'qv-0000000000000-local00-2'

/** The identity check's application key. Empty: the check says that it isn't configured. */
export const VOUCHED_APP_ID = process.env.EXPO_PUBLIC_VOUCHED_APP_ID ?? 'localphotoid'
export const VOUCHED_SANDBOX = false
/** The check's plug-in, a script that runs in a page of its own. */
export const VOUCHED_PLUGIN_SRC =
  process.env.EXPO_PUBLIC_VOUCHED_PLUGIN_SRC || `${PROXY_ORIGIN}/providers/photo-id.js`
/**
 * In browsers that page is written into this one. Its origin must not be the app's: there the check
 * gets the camera and a storage of its own, and reaches nothing of the app's.
 */
export const VOUCHED_FRAME_URL =
  process.env.EXPO_PUBLIC_VOUCHED_FRAME_URL || `${PROXY_ORIGIN}/providers/photo-id`

/** The referral code of players who come without one. Set to nothing, they have none. */
export const DEFAULT_REFERRAL_CODE = process.env.EXPO_PUBLIC_DEFAULT_REFERRAL_CODE ?? 'kickoff'

/** Where links to the app begin, and where players find help. */
export const WEB_ORIGIN = process.env.EXPO_PUBLIC_WEB_ORIGIN || 'http://localhost:8081'
/** The product's public web site, which holds the terms. */
export const SITE_ORIGIN = process.env.EXPO_PUBLIC_SITE_ORIGIN || `${PROXY_ORIGIN}/site`
/** Where the provider of bank links tells how it keeps an account safe. */
export const BANK_LINK_SAFETY_URL =
  process.env.EXPO_PUBLIC_BANK_LINK_SAFETY_URL || 'https://plaid.com/safety/'
export const SUPPORT_EMAIL = process.env.EXPO_PUBLIC_SUPPORT_EMAIL || 'support@quorvex.example'
export const SUPPORT_URL = process.env.EXPO_PUBLIC_SUPPORT_URL || 'https://help.quorvex.example'

/** Plays a phone in the browser, for tests and demonstrations. Never on in a release. */
export const SCRIPTED_DEVICE = process.env.EXPO_PUBLIC_SCRIPTED_DEVICE === '1'

/** The design system's gallery is built in the app's place. */
export const IS_GALLERY = Boolean(process.env.EXPO_PUBLIC_APP_ROOT)

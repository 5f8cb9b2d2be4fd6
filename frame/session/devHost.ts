import { APIOverrides } from '@quorvex/api'
import Constants from 'expo-constants'

const LOCAL_URL = /^((?:https?|wss?):\/\/)(?:localhost|127\.0\.0\.1)(?=[:/]|$)/

/** Returns the host that serves the development build, unless it is this machine. */
function devHost(): string | undefined {
  const url = Constants.expoConfig?.hostUri ?? Constants.expoGoConfig?.debuggerHost
  const host = url?.split(':')[0]?.trim()
  return host && host !== 'localhost' && host !== '127.0.0.1' ? host : undefined
}

/** Lets a development build on a phone reach services that run on the developer's machine. */
export function pointEndpointsAtDevHost(host = devHost()): string | undefined {
  if (!host) return undefined
  const endpoints = APIOverrides.getEndpoints()
  const local = Object.entries(endpoints).filter(
    ([, url]) => typeof url === 'string' && LOCAL_URL.test(url),
  )
  if (local.length === 0) return undefined
  for (const [name, url] of local) {
    Object.assign(endpoints, { [name]: String(url).replace(LOCAL_URL, `$1${host}`) })
  }
  console.log(`[dev] Pointed ${local.length} local endpoints at ${host} for on-device use.`)
  return host
}

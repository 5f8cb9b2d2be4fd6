import { randomBytes } from 'node:crypto'
import { Refusal, type World } from '@quorvex/service/world'
import type { FastifyRequest } from 'fastify'
import { type Player, playersIn, type Session } from '../state'

const ACCESS_LIFE_MS = 30 * 60_000

/**
 * How long the old refresh token stays valid after the client has first used the new tokens. The app may
 * have been closed before it stored them, and then needs the old token once more.
 */
const GRACE_MS = 30_000

export type TokenBundle = {
  access_token: string
  refresh_token: string
  expire_datetime: string
  player_id: string
}

export function openSession(world: World, player: Player, device_id: string): TokenBundle {
  // Another player may have signed out on this device while it was offline. Without this, the device would
  // still get that player's notifications.
  for (const other of playersIn(world).byId.values()) removeDevices(other, [device_id])
  const session = { player_id: player.player_id, device_id, ...newTokens(world) }
  return storeSession(world, session)
}

export function refreshSession(world: World, refreshToken: string): TokenBundle {
  const { byAccess, byRefresh } = playersIn(world).sessions
  const session = byRefresh.get(refreshToken)
  if (!session) throw new Refusal(401, 'This session is over.')
  // The old token is sent again if the response to the last refresh was lost, or if two windows refresh at
  // the same time. Both get the same tokens.
  const isOldToken = refreshToken !== session.refresh_token
  if (isOldToken && session.expires_at > world.clock.now()) return tokenBundle(world, session)

  byAccess.delete(session.access_token)
  if (isOldToken) return storeSession(world, Object.assign(session, newAccess(world)))
  retireOldToken(world, session)
  Object.assign(session, newTokens(world), { old_refresh_token: refreshToken })
  return storeSession(world, session)
}

/** Lets the old refresh token expire, because the client has received the new one. */
function retireOldToken(world: World, session: Session) {
  const { old_refresh_token: old } = session
  if (!old) return
  session.old_refresh_token = undefined
  const { byRefresh } = playersIn(world).sessions
  world.clock.schedule(world.clock.now() + GRACE_MS, () => byRefresh.delete(old))
}

/** Ends the player's sessions that `which` selects, or all of them by default. */
export function revokeSessions(
  world: World,
  player_id: string,
  which: (session: Session) => boolean = () => true,
) {
  const { sessions, byId } = playersIn(world)
  const ended: string[] = []
  for (const tokens of [sessions.byAccess, sessions.byRefresh]) {
    for (const [token, session] of tokens) {
      if (session.player_id !== player_id || !which(session)) continue
      tokens.delete(token)
      ended.push(session.device_id)
    }
  }
  const player = byId.get(player_id)
  const installs = installsOf(world, player_id)
  if (player) {
    removeDevices(
      player,
      ended.filter(device_id => !installs.includes(device_id)),
    )
  }
}

/** Stops the player's notifications on these devices. */
function removeDevices({ notifications }: Player, device_ids: string[]) {
  notifications.devices = notifications.devices.filter(
    ({ device_id }) => !device_ids.includes(device_id),
  )
}

/** Expires the player's access tokens. The refresh tokens stay valid. */
export function expireAccess(world: World, player_id: string) {
  for (const session of playersIn(world).sessions.byAccess.values()) {
    if (session.player_id === player_id) session.expires_at = world.clock.now()
  }
}

/** Returns the session of an access token, or undefined if the token has expired or was revoked. */
export function liveSession(world: World, accessToken: string): Session | undefined {
  const session = playersIn(world).sessions.byAccess.get(accessToken)
  if (!session || session.expires_at <= world.clock.now()) return undefined
  retireOldToken(world, session)
  return session
}

/** Whether the session is still open. It outlasts its access tokens, until it is revoked. */
export function isOpen(world: World, session: Session): boolean {
  return playersIn(world).sessions.byRefresh.get(session.refresh_token) === session
}

/** Returns the player who sent the request. Refuses a request without a session. */
export function requirePlayer(world: World, request: FastifyRequest): Player {
  const player = optionalPlayer(world, request)
  if (!player) throw new Refusal(401, 'Sign in to do that.')
  return player
}

/** Returns the player who sent the request, and refuses everybody but administrators. */
export function requireAdministrator(world: World, request: FastifyRequest): Player {
  const player = requirePlayer(world, request)
  if (player.role !== 'admin') throw new Refusal(403, 'Only administrators may do that.')
  return player
}

/**
 * Returns the player who sent the request, or undefined for a visitor. An expired token is refused even
 * where visitors are allowed: the app then refreshes it, instead of showing the player what visitors see.
 */
export function optionalPlayer(world: World, request: FastifyRequest): Player | undefined {
  const token = accessTokenOf(request)
  if (token === undefined) return undefined
  const session = liveSession(world, token)
  const player = session && playersIn(world).byId.get(session.player_id)
  if (!player) throw new Refusal(401, 'Your session has expired.')
  return player
}

/**
 * Returns the player whose access token the request carries, even if it has expired. Only
 * for logs, never to grant access.
 */
export function playerIdOfToken(world: World, request: FastifyRequest): string | undefined {
  const token = accessTokenOf(request)
  return token && playersIn(world).sessions.byAccess.get(token)?.player_id
}

export function accessTokenOf(request: FastifyRequest): string | undefined {
  return /^Bearer (.+)$/i.exec(request.headers.authorization ?? '')?.[1]
}

/** Returns the ids of the installs on which the player is signed in. */
export function installsOf(world: World, player_id: string): string[] {
  return [...playersIn(world).sessions.byRefresh.values()]
    .filter(session => session.player_id === player_id)
    .map(({ device_id }) => device_id)
}

/** Returns the id of the install that sent the request. */
export function deviceOf(request: FastifyRequest): string {
  return String(request.headers.distinctid)
}

function newTokens(world: World) {
  return { ...newAccess(world), refresh_token: newToken() }
}

function newAccess(world: World) {
  return { access_token: newToken(), expires_at: world.clock.now() + ACCESS_LIFE_MS }
}

function newToken(): string {
  return randomBytes(32).toString('base64url')
}

function storeSession(world: World, session: Session): TokenBundle {
  playersIn(world).sessions.byAccess.set(session.access_token, session)
  playersIn(world).sessions.byRefresh.set(session.refresh_token, session)
  return tokenBundle(world, session)
}

function tokenBundle(world: World, session: Session): TokenBundle {
  const { access_token, refresh_token, expires_at, player_id } = session
  return { access_token, refresh_token, expire_datetime: world.clock.iso(expires_at), player_id }
}

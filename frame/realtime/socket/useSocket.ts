import { APIOverrides } from '@quorvex/api'
import { useIsFirstPage } from '@quorvex/frame'
import { useApi } from '@quorvex/frame/session'
import { useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react'
import type { Pushes, Room } from './pushes'
import { QVSocket } from './QVSocket'

/** The app's one connection. It is up while anyone uses it. */
const socket = new QVSocket()
let users = 0

const { on, onOpen, isOpen, join, leave, joinPrices } = socket
/** Each stays the same function, so effects can depend on them. */
const operations = { on, onOpen, isOpen, join, leave, joinPrices }

/** For what the hooks below don't cover. */
export function useSocket() {
  const { ready } = useApi()
  const isFirstPage = useIsFirstPage()

  useEffect(() => {
    users += 1
    return () => {
      users -= 1
      if (users === 0) socket.destroy()
    }
  }, [])

  useEffect(() => {
    // The address is known once the session has started.
    if (ready && !isFirstPage) socket.connect()
  }, [ready, isFirstPage])

  return operations
}

/** Hears what the service pushes. What it pushes about a subject comes to those in its room alone. */
export function usePush<Name extends keyof Pushes>(
  name: Name,
  listener: (push: Pushes[Name]) => void,
) {
  useSocket()
  const hear = useEffectEvent(listener)
  useEffect(() => on(name, push => hear(push)), [name])
}

/** Has the service tell of a game, a board of squares or an order book, for as long as the caller shows it. */
export function useRoom(room: Room, id: string | undefined) {
  useSocket()
  useEffect(() => {
    if (!id) return
    join(room, id)
    return () => leave(room, id)
  }, [room, id])
}

/**
 * Registers the connection with whoever is signed in, whose own pushes come from then on: mounted once,
 * beside the screens. Answers whether the service has accepted it.
 */
export function usePlayerLine(): boolean {
  useSocket()
  const { accessToken, playerId } = useApi()
  const [installId, setInstallId] = useState<string>()
  useEffect(() => {
    // Without the id, room pushes still come.
    APIOverrides.getDistinctID().then(setInstallId, () => undefined)
  }, [])
  useEffect(() => {
    if (!installId) return
    socket.updateAuth({ access_token: accessToken, device_id: installId, player_id: playerId })
  }, [accessToken, installId, playerId])
  return useSyncExternalStore(socket.watch, socket.isRegistered)
}

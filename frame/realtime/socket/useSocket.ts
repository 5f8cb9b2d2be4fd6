import { APIOverrides } from '@quorvex/api'
import { useIsFirstPage } from '@quorvex/frame'
import { useApi } from '@quorvex/frame/session'
import { useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react'
import type { Pushes, Room } from './pushes'
import { QVSocket } from './QVSocket'

/** The app's only socket. It stays connected while at least one component uses it. */
const socket = new QVSocket()
let userCount = 0

const { on, onOpen, isOpen, join, leave, joinPrices } = socket
/** These functions never change, so effects can depend on them. */
const socketFunctions = { on, onOpen, isOpen, join, leave, joinPrices }

/**
 * Connects the socket while the component is mounted, and returns its functions. Most components
 * only need one of the hooks below.
 */
export function useSocket() {
  const { ready } = useApi()
  const isFirstPage = useIsFirstPage()

  useEffect(() => {
    userCount += 1
    return () => {
      userCount -= 1
      if (userCount === 0) socket.destroy()
    }
  }, [])

  useEffect(() => {
    // The service's URL is known once the session is ready.
    if (ready && !isFirstPage) socket.connect()
  }, [ready, isFirstPage])

  return socketFunctions
}

/**
 * Calls the listener for each push of this kind. Pushes about a game, a board or an order book
 * only arrive after joining its room.
 */
export function usePush<Name extends keyof Pushes>(
  name: Name,
  listener: (push: Pushes[Name]) => void,
) {
  useSocket()
  const latestListener = useEffectEvent(listener)
  useEffect(() => on(name, push => latestListener(push)), [name])
}

/** Joins the room of a game, a board of squares or an order book while the component is mounted. */
export function useRoom(room: Room, id: string | undefined) {
  useSocket()
  useEffect(() => {
    if (!id) return
    join(room, id)
    return () => leave(room, id)
  }, [room, id])
}

/**
 * Authenticates the socket for the signed-in player, so that the player's own pushes arrive. Mounted once for
 * the whole app. Returns whether the service has accepted the token.
 */
export function useSocketAuthentication(): boolean {
  useSocket()
  const { accessToken, playerId } = useApi()
  const [installId, setInstallId] = useState<string>()
  useEffect(() => {
    // Pushes of rooms arrive without the id too.
    APIOverrides.getDistinctID().then(setInstallId, () => undefined)
  }, [])
  useEffect(() => {
    if (!installId) return
    socket.updateAuth({ access_token: accessToken, device_id: installId, player_id: playerId })
  }, [accessToken, installId, playerId])
  return useSyncExternalStore(socket.onRegistrationChange, socket.isRegistered)
}

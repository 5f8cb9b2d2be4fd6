import { APIOverrides } from '@quorvex/api'
import { useIsFirstPage } from '@quorvex/frame'
import { useApi } from '@quorvex/frame/session'
import { useEffect, useState, useSyncExternalStore } from 'react'
import { QVSocket } from './QVSocket'

/** The app's one connection. It is up while anyone uses it. */
const socket = new QVSocket()
let users = 0

const { joinContest, leaveContest, joinBoard, leaveBoard, joinOrderbook, leaveOrderbook } = socket
const { joinThread, leaveThread, onThreadUpdate } = socket
const { joinPrices, onPrices, onContestUpdate, onOrderbookStale, onSquaresUpdate } = socket
const { onBalanceUpdate, onPortfolioUpdate, onGroupUpdate, onNotification, onOpen } = socket

/** Each stays the same function, so effects can depend on them. */
const operations = {
  joinContest,
  leaveContest,
  joinBoard,
  leaveBoard,
  joinOrderbook,
  leaveOrderbook,
  joinThread,
  leaveThread,
  joinPrices,
  onPrices,
  onContestUpdate,
  onOrderbookStale,
  onSquaresUpdate,
  onThreadUpdate,
  onBalanceUpdate,
  onPortfolioUpdate,
  onGroupUpdate,
  onNotification,
  onOpen,
}

type SocketOptions = {
  /** The session's current token, from those who want the player's own pushes. */
  access_token?: string
  /** The install's id, which goes with the token. */
  device_id?: string
  autoConnect?: boolean
}

export function useSocket({ access_token, device_id, autoConnect = true }: SocketOptions = {}) {
  const { ready, playerId } = useApi()
  const isFirstPage = useIsFirstPage()
  const state = useSyncExternalStore(socket.watch, socket.getState)
  const registered = useSyncExternalStore(socket.watch, socket.isRegistered)

  useEffect(() => {
    users += 1
    return () => {
      users -= 1
      if (users === 0) socket.destroy()
    }
  }, [])

  useEffect(() => {
    if (device_id) socket.updateAuth({ access_token, device_id, player_id: playerId })
  }, [access_token, device_id, playerId])

  useEffect(() => {
    // The address is known once the session has started.
    if (ready && autoConnect && !isFirstPage) socket.connect()
  }, [ready, autoConnect, isFirstPage])

  return { state, ready: state === 'authenticated', registered, ...operations }
}

/** The connection for those who want the player's own pushes. */
export function usePlayerSocket() {
  const { accessToken } = useApi()
  const [installId, setInstallId] = useState<string>()
  useEffect(() => {
    // Without the id, room pushes still come.
    APIOverrides.getDistinctID().then(setInstallId, () => undefined)
  }, [])
  return useSocket({ access_token: accessToken, device_id: installId })
}

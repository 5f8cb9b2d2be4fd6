import { onNetworkChange } from '@quorvex/platform/network'
import { focusManager, onlineManager } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useState } from 'react'
import { AppState } from 'react-native'

/** Tells the query cache when the app is in the foreground and when the device is online. Called once. */
export function useAppFocusRefetch() {
  useEffect(() => {
    focusManager.setEventListener(setFocused => {
      const subscription = AppState.addEventListener('change', state =>
        setFocused(state === 'active'),
      )
      return () => subscription.remove()
    })
    onlineManager.setEventListener(onNetworkChange)
  }, [])
}

/** Runs the callback each time the app returns to the foreground. */
export function useOnForeground(callback: () => void) {
  const onReturn = useEffectEvent(callback)
  useEffect(() => {
    let wasFocused = focusManager.isFocused()
    return focusManager.subscribe(isFocused => {
      if (isFocused && !wasFocused) onReturn()
      wasFocused = isFocused
    })
  }, [])
}

/** Runs the callback each time the network comes back. */
export function useOnReconnect(callback: () => void) {
  const onReturn = useEffectEvent(callback)
  useEffect(() => onlineManager.subscribe(isOnline => isOnline && onReturn()), [])
}

/** For a pull-to-refresh control: the spinner stays until the refetch has succeeded or failed. */
export function usePullToRefresh(refetch: () => Promise<unknown>) {
  const [refreshing, setRefreshing] = useState(false)
  const onRefresh = () => {
    setRefreshing(true)
    return refetch().finally(() => setRefreshing(false))
  }
  return { refreshing, onRefresh }
}

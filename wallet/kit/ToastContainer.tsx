/*
 * Displays the toasts that arrive through `toast.subscribe` and hosts the kit's dialogs. One
 * effect adds each new toast to the state and starts a timer that removes it again; a press
 * removes it sooner. A second effect passes the toasts on to the app's own toasts while a native
 * overlay is open. Each banner animates its own entry when it mounts.
 */
import { Announced } from '@quorvex/platform/Announced'
import { toast as appToast, useMotion, useNativeOverlayCount } from '@quorvex/ui'
import { useEffect, useState } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated'
import { AlertHost } from './alert'
import { Text } from './Text'
import { useTheme } from './ThemeProvider'
import { type KitToast, type KitToastType, TOAST_MS, toast } from './toasts'

const ICONS: Record<KitToastType, string> = { success: '✓', error: '!', warning: '⚠', info: 'ℹ' }

const ENTRY_MS = 300

/** Shows the wallet's toasts, oldest first, and its dialogs. Only `WalletChrome` renders it. */
export function ToastContainer() {
  const [toasts, setToasts] = useState<KitToast[]>([])

  // The updates work on the current list that React passes in, not on a captured one. So one
  // subscription is enough for the component's lifetime.
  useEffect(() => {
    const timers = new Set<ReturnType<typeof setTimeout>>()
    const unsubscribe = toast.subscribe(newToast => {
      setToasts(shown => [...shown, newToast])
      const removeToast = () => setToasts(shown => withoutToast(shown, newToast.id))
      // `||` also replaces a duration of 0 with the default. If the toast is already gone when the
      // timer fires, the removal finds no match and changes nothing.
      timers.add(setTimeout(removeToast, newToast.duration || TOAST_MS))
    })
    // Stops new toasts first, then cancels the timers that would still update the state after
    // unmounting.
    return () => {
      unsubscribe()
      for (const timer of timers) clearTimeout(timer)
    }
  }, [])

  // An open sheet covers the toasts of this component, but not those of the app. So while a sheet is open,
  // show them as toasts of the app.
  const isCovered = useNativeOverlayCount() > 0
  // Depends on both values, so it handles toasts that are on screen when a sheet opens as well as
  // those that arrive while it is open.
  useEffect(() => {
    // The check for an empty list also ends the cycle: `setToasts([])` below sets a new array,
    // which runs this effect again.
    if (!isCovered || toasts.length === 0) return
    for (const { type, title, description, duration } of toasts) {
      // The app's toast takes a single text: the title 'Deposit' and the description 'Received'
      // become 'Deposit · Received'.
      const message = title ? `${title} · ${description}` : description
      // The full duration starts again here, however long the toast has already been visible.
      appToast[type](message, { durationMs: duration || TOAST_MS })
    }
    // Without this, the next toast would send the earlier ones to the app again, and they could
    // reappear here once the sheet closes.
    setToasts([])
  }, [isCovered, toasts])

  return (
    <>
      <View style={styles.layer}>
        {toasts.map(shown => (
          <ToastBanner
            key={shown.id}
            {...shown}
            onPress={() => setToasts(others => withoutToast(others, shown.id))}
          />
        ))}
      </View>
      <AlertHost />
    </>
  )
}

function withoutToast(toasts: KitToast[], id: string): KitToast[] {
  return toasts.filter(toast => toast.id !== id)
}

type ToastBannerProps = KitToast & { onPress: () => void }

function ToastBanner({ title, description, type, onPress }: ToastBannerProps) {
  const { theme } = useTheme()
  const { ms } = useMotion()
  const entryProgress = useSharedValue(0)
  // Runs the entry once from 0 to 1. The duration goes through `ms` from `useMotion`.
  useEffect(() => {
    entryProgress.set(withTiming(1, { duration: ms(ENTRY_MS) }))
  }, [entryProgress, ms])
  // Slides the banner down while it fades in: at a progress of 0.25 it is 75 points above its
  // place with an opacity of 0.25.
  const entryStyle = useAnimatedStyle(() => ({
    opacity: entryProgress.get(),
    transform: [{ translateY: (entryProgress.get() - 1) * 100 }],
  }))
  // White text is only readable on the blue of an info toast.
  const color = type === 'info' ? theme.colors.text.inverse : theme.palette.neutral.black

  return (
    <Announced urgent>
      <Animated.View style={entryStyle}>
        <Pressable
          role="button"
          aria-label={`${title ? `${title}. ` : ''}${description}. Dismiss`}
          onPress={onPress}
          style={({ pressed }) => [
            styles.banner,
            { backgroundColor: theme.colors.status[type], opacity: pressed ? 0.8 : 1 },
          ]}
        >
          <Text bold style={{ color, fontSize: 20, marginRight: 12 }}>
            {ICONS[type]}
          </Text>
          <View style={{ flex: 1 }}>
            {title && (
              <Text semibold numberOfLines={1} style={{ color, fontSize: 15, marginBottom: 2 }}>
                {title}
              </Text>
            )}
            <Text numberOfLines={2} style={{ color }}>
              {description}
            </Text>
          </View>
          <Text semibold style={{ color, fontSize: 16, marginLeft: 12, opacity: 0.7 }}>
            ✕
          </Text>
        </Pressable>
      </Animated.View>
    </Announced>
  )
}

/**
 * The layer lies above the screen's content. Its `box-none` lets touches beside the banners reach
 * what is underneath, while the banners can still be pressed.
 */
const styles = StyleSheet.create({
  layer: {
    position: 'absolute',
    top: 50,
    left: 16,
    right: 16,
    zIndex: 9999,
    alignItems: 'center',
    pointerEvents: 'box-none',
  },
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    minWidth: 300,
    maxWidth: 500,
    marginBottom: 8,
    paddingVertical: 12,
    paddingHorizontal: 16,
    borderRadius: 12,
    shadowColor: '#000',
    shadowOffset: { width: 0, height: 4 },
    shadowOpacity: 0.3,
    shadowRadius: 8,
    elevation: 8,
  },
})

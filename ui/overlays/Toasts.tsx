import { Announced } from '@quorvex/platform/Announced'
import {
  createContext,
  type ReactNode,
  useContext,
  useEffect,
  useLayoutEffect,
  useState,
} from 'react'
import { Pressable, StyleSheet, View, type ViewProps } from 'react-native'
import { REACTION_MS } from '../controls/usePressCover'
import { VStack } from '../layout/Box'
import { FadeInUp } from '../motion/FadeInUp'
import { Icon, type IconName } from '../pictures/Icon'
import { Text } from '../text/Text'
import { useTheme } from '../theme/ThemeProvider'
import { elevation, type Tone } from '../theme/themes'
import { duration, radius, spacing } from '../theme/tokens'
import {
  connectToasts,
  createToastApi,
  type ToastApi,
  type ToastEntry,
  type ToastKind,
  toast,
} from './toastApi'
import { TOAST_WIDTH, useToastTop } from './useToastTop'

type ToastLook = { icon: IconName; tone: Tone; durationMs: number }

const LOOKS: Record<ToastKind, ToastLook> = {
  success: { icon: 'circle-check', tone: 'positive', durationMs: 4_000 },
  error: { icon: 'circle-alert', tone: 'negative', durationMs: 8_000 },
  warning: { icon: 'triangle-alert', tone: 'warning', durationMs: 4_000 },
  info: { icon: 'info', tone: 'info', durationMs: 4_000 },
}

/** If a toast has shown an error within this time, the field with the same error doesn't announce it again. */
const SAME_ERROR_MS = 1_000

/** Separate from the list, so that components that only create toasts don't re-render when the list changes. */
const ApiContext = createContext(toast)
const ListContext = createContext<ToastEntry[]>([])

export function ToastProvider({ children }: { children: ReactNode }) {
  const [toasts, setToasts] = useState<ToastEntry[]>([])
  const [api] = useState(() => createToastApi(setToasts))
  // A layout effect, because the effects of screens run later and may create a toast at once.
  useLayoutEffect(() => connectToasts(api), [api])

  return (
    <ApiContext value={api}>
      <ListContext value={toasts}>
        {children}
        <ToastViewport />
      </ListContext>
    </ApiContext>
  )
}

export function useToast(): ToastApi {
  return useContext(ApiContext)
}

/** Shows all current toasts. Each native window needs its own viewport, because it covers those beneath it. */
export function ToastViewport() {
  const toasts = useContext(ListContext)
  return toasts.length > 0 && <ToastColumn toasts={toasts} />
}

function ToastColumn({ toasts }: { toasts: ToastEntry[] }) {
  const [height, setHeight] = useState(0)
  const top = useToastTop(height)
  return (
    <View
      onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
      style={[styles.viewport, { top }]}
    >
      {toasts.map(entry => (
        <Toast key={entry.id} {...entry} />
      ))}
    </View>
  )
}

/** Makes screen readers announce an error, unless a toast has just announced the same text. */
export function AnnouncedOnce({ text, ...view }: ViewProps & { text: string }) {
  const toasts = useContext(ListContext)
  const [isAnnounced] = useState(() =>
    toasts.some(
      ({ message, raisedAt }) => Date.now() - raisedAt < SAME_ERROR_MS && message.includes(text),
    ),
  )
  return isAnnounced ? <View {...view} /> : <Announced urgent {...view} />
}

function Toast({ id, kind, message, action, durationMs, raisedAt }: ToastEntry) {
  const { theme } = useTheme()
  const { dismiss } = useToast()
  const look = LOOKS[kind]
  const visibleMs = durationMs ?? look.durationMs
  const [height, setHeight] = useState(0)
  const [isExpired, setIsExpired] = useState(false)
  const [isHeld, setIsHeld] = useState(false)
  // If the toast disappeared while a finger is on its button, the press would be lost.
  const isOver = isExpired && !isHeld

  useEffect(() => {
    // Not `visibleMs` from now: if a sheet opens, it shows the same toast again, and both disappear together.
    const timer = setTimeout(() => setIsExpired(true), raisedAt + visibleMs - Date.now())
    return () => clearTimeout(timer)
  }, [raisedAt, visibleMs])
  useEffect(() => {
    if (!isOver) return
    const timer = setTimeout(() => dismiss(id), REACTION_MS)
    return () => clearTimeout(timer)
  }, [isOver, dismiss, id])

  if (isOver) {
    // Keeps taking presses for a moment. They were meant for the toast, and would hit the page beneath.
    return <View collapsable={false} style={[styles.place, { height }]} />
  }
  return (
    <View
      testID="toast"
      onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
      style={styles.place}
    >
      <FadeInUp
        distance={-12}
        style={[
          styles.toast,
          elevation(theme, 2),
          // In dark mode, an open sheet beneath the toast has the same colour.
          theme.mode === 'dark' && { borderWidth: 1, borderColor: theme.colors.borderStrong },
        ]}
      >
        <Icon name={look.icon} color={theme.tone[look.tone].text} />
        <VStack gap="xs" flex={1}>
          <Text variant="bodyMedium">{message}</Text>
          {action && (
            <Pressable
              role="button"
              style={styles.action}
              onPressIn={() => setIsHeld(true)}
              // `onPress` is called after `onPressOut`, so wait for it.
              onPressOut={() => setTimeout(() => setIsHeld(false), duration.fast)}
              onPress={() => {
                action.onPress()
                dismiss(id)
              }}
            >
              <Text variant="bodyMedium" color="link">
                {action.label}
              </Text>
            </Pressable>
          )}
        </VStack>
        <Icon.Button
          icon="x"
          size={16}
          color="textTertiary"
          label="Dismiss"
          reach={8}
          onPress={() => dismiss(id)}
        />
      </FadeInUp>
    </View>
  )
}

const styles = StyleSheet.create({
  viewport: {
    position: 'absolute',
    left: 0,
    right: 0,
    zIndex: 1000,
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.lg,
    pointerEvents: 'box-none',
  },
  place: { width: '100%', maxWidth: TOAST_WIDTH },
  toast: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: spacing.md,
    padding: spacing.md,
    borderRadius: radius.lg,
  },
  action: { alignSelf: 'flex-start' },
})

/*
 * Looks for an update when mounted and when the app comes to the foreground, fetches it, and
 * offers a restart: in a banner if the update is optional, over the whole area if it is required.
 * Two things arrive separately: the terms, which `findUpdate` reports before fetching, and
 * `isPending`, without which nothing is shown. The buttons and the timer for open sheets all end
 * in `restart`.
 */
import { useOnForeground } from '@quorvex/frame/queries'
import { updates, useUpdateIsPending } from '@quorvex/platform/updates'
import {
  Button,
  elevation,
  HStack,
  Icon,
  Spinner,
  spacing,
  Text,
  tapFeedback,
  useBreakpoint,
  useNativeOverlayCount,
  useTheme,
  VStack,
} from '@quorvex/ui'
import { useEffect, useEffectEvent, useState } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { type UpdateTerms, updateTerms } from './updateManifest'

/**
 * The app restarts by itself after this time if a sheet is open, because the sheet covers the button for
 * restarting.
 */
const RESTART_UNDER_SHEET_MS = 8_000

/** Offers an update of the app, or requires it. Never restarts while the player trades (`busy`). */
export function OtaUpdate({ busy }: { busy: boolean }) {
  const isPending = useUpdateIsPending()
  const openSheets = useNativeOverlayCount()
  // Only ever set to the terms of a required update and never back to null, so a later check that
  // finds an optional one doesn't lift the requirement.
  const [required, setRequired] = useState<UpdateTerms | null>(null)
  const [isRestarting, setIsRestarting] = useState(false)
  const [isDismissed, setIsDismissed] = useState(false)

  // A failed check or fetch is ignored, because the next return to the foreground tries again.
  const checkForUpdate = () => {
    if (updates.isEnabled) findUpdate(setRequired).catch(() => undefined)
  }
  // As an effect event, it can be called from an effect without dependencies, so the check runs on
  // mounting and not after each render.
  const checkOnStart = useEffectEvent(checkForUpdate)
  useEffect(() => checkOnStart(), [])
  useOnForeground(checkForUpdate)

  // Only a failure sets `isRestarting` back, which enables the button again. A successful reload
  // ends this run of the app, so there is nothing to set back.
  const restart = () => {
    setIsRestarting(true)
    updates.reload().catch(() => setIsRestarting(false))
  }
  const restartAutomatically = useEffectEvent(restart)
  // The timer runs only while all four conditions hold. If the player becomes busy after 5
  // seconds, it is cancelled, and afterwards the full 8 seconds start again. A second sheet
  // opening above the first leaves the value true, so the timer runs on.
  const mustRestartAutomatically = isPending && required !== null && openSheets > 0 && !busy
  useEffect(() => {
    if (!mustRestartAutomatically) return
    const timer = setTimeout(restartAutomatically, RESTART_UNDER_SHEET_MS)
    return () => clearTimeout(timer)
  }, [mustRestartAutomatically])

  // Has to stay below the hooks, which must run on every render, and the effect above must also
  // work while nothing is shown.
  if (!updates.isEnabled || !isPending) return null
  const press = () => {
    tapFeedback()
    restart()
  }
  if (required) {
    return <RequiredUpdate terms={required} busy={busy} restarting={isRestarting} onPress={press} />
  }
  // Dismissing hides only the banner, for as long as this component stays mounted. A required
  // update has returned above, so it can't be dismissed; `busy` merely disables its button.
  if (isDismissed || busy) return null
  return (
    <UpdateBanner
      restarting={isRestarting}
      onPress={press}
      onDismiss={() => setIsDismissed(true)}
    />
  )
}

/**
 * Reports the terms before fetching, so that a required update is already known as such when it
 * becomes pending. In the other order, the optional banner could show first. Errors pass to the
 * caller.
 */
async function findUpdate(onRequired: (terms: UpdateTerms) => void) {
  const manifest = await updates.check()
  if (!manifest) return
  const terms = updateTerms(manifest)
  if (terms.isRequired) onRequired(terms)
  await updates.fetch()
}

type RequiredUpdateProps = {
  terms: UpdateTerms
  busy: boolean
  restarting: boolean
  onPress: () => void
}

/**
 * Fills its parent and has no way to close it. While `busy`, the button is disabled and a line
 * below it says why. An empty `terms.message` gives the standard sentence; this needs `||`,
 * because `updateTerms` returns an empty string and not null when there is no message.
 */
function RequiredUpdate({ terms, busy, restarting, onPress }: RequiredUpdateProps) {
  const { colors } = useTheme().theme
  return (
    <View
      style={[
        StyleSheet.absoluteFill,
        { zIndex: 10, justifyContent: 'center', backgroundColor: colors.background },
      ]}
    >
      <VStack
        align="center"
        gap="lg"
        padding="xl"
        style={{ alignSelf: 'center', width: '100%', maxWidth: 420 }}
      >
        <Icon name="refresh" size={40} color="primary" />
        <Text variant="h2">Update ready</Text>
        <Text color="textSecondary" align="center">
          {terms.message || 'This version needs a quick restart to continue.'}
        </Text>
        {terms.notes.length > 0 && (
          <VStack gap="sm" style={{ alignSelf: 'stretch' }}>
            {terms.notes.map(note => (
              <HStack key={note} gap="sm" align="flex-start">
                <Icon name="check" size={18} color="primary" />
                <Text style={{ flex: 1 }}>{note}</Text>
              </HStack>
            ))}
          </VStack>
        )}
        <Button
          title={restarting ? 'Restarting…' : 'Restart now'}
          fullWidth
          leftIcon={restarting ? <Spinner /> : undefined}
          disabled={restarting || busy}
          onPress={onPress}
        />
        {busy && (
          <Text variant="caption" color="textSecondary">
            Finishing what you started first.
          </Text>
        )}
      </VStack>
    </View>
  )
}

const MAX_BANNER_WIDTH = 520

type UpdateBannerProps = { restarting: boolean; onPress: () => void; onDismiss: () => void }

/**
 * Floats just below the top safe area. On phones the width is the screen's less a margin on both
 * sides: if `spacing.sm` were 8, a screen 390 wide would give min(520, 374) = 374. Elsewhere the
 * content sets the width, up to 520. Restarting and dismissing are separate buttons side by side,
 * so a tap on the cross doesn't restart the app, and the cross disappears once a restart has
 * begun.
 */
function UpdateBanner({ restarting, onPress, onDismiss }: UpdateBannerProps) {
  const { theme } = useTheme()
  const { top } = useSafeAreaInsets()
  const { isMobile, width } = useBreakpoint()
  return (
    <View
      style={[
        elevation(theme, 2),
        {
          position: 'absolute',
          zIndex: 10,
          top: top + spacing.xs,
          alignSelf: 'center',
          flexDirection: 'row',
          alignItems: 'center',
          // On phones, the banner is wide enough to cover the whole app bar. Otherwise, half-covered buttons
          // would show beside it.
          width: isMobile ? Math.min(MAX_BANNER_WIDTH, width - 2 * spacing.sm) : undefined,
          maxWidth: MAX_BANNER_WIDTH,
          borderRadius: theme.radius.pill,
        },
      ]}
    >
      <Pressable
        role="button"
        aria-label="A new version is ready. Tap to restart and apply it."
        disabled={restarting}
        onPress={onPress}
        style={{
          flexGrow: 1,
          flexDirection: 'row',
          alignItems: 'center',
          gap: spacing.sm,
          minHeight: 44,
          paddingHorizontal: spacing.lg,
        }}
      >
        {restarting ? <Spinner /> : <Icon name="refresh" size={18} color="primary" />}
        <Text variant="bodyMedium">
          {restarting ? 'Restarting…' : 'New version ready — tap to update'}
        </Text>
      </Pressable>
      {!restarting && (
        <Pressable
          role="button"
          aria-label="Dismiss"
          onPress={onDismiss}
          style={{ padding: spacing.md }}
        >
          <Icon name="x" size={18} color="textSecondary" />
        </Pressable>
      )}
    </View>
  )
}

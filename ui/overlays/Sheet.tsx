import { backNavigation } from '@quorvex/platform/backNavigation'
import { type ReactNode, useEffect, useEffectEvent, useLayoutEffect, useState } from 'react'
import {
  Platform,
  Pressable,
  ScrollView,
  type StyleProp,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { KeepState } from '../layout/KeepState'
import { useMotion } from '../motion/motion'
import { Icon } from '../pictures/Icon'
import { Text } from '../text/Text'
import { useBreakpoint } from '../theme/breakpoints'
import { useTheme } from '../theme/ThemeProvider'
import { elevation } from '../theme/themes'
import { duration, radius, spacing } from '../theme/tokens'
import { useRegisterSheet } from './frontSheet'
import { ModalWindow } from './ModalWindow'
import { registerNativeOverlay } from './nativeOverlays'
import { SlideInGuard } from './SlideInGuard'
import { SheetView, useSheetMotion } from './sheetMotion'
import { ToastViewport } from './Toasts'
import { toast } from './toastApi'

export type SheetProps = {
  visible: boolean
  /** Asks the owner to hide the sheet; it never hides itself. */
  onClose: () => void
  title?: string
  subtitle?: string
  headerRight?: ReactNode
  children?: ReactNode
  /** Stays visible below the scrolling body. */
  footer?: ReactNode
  size?: keyof typeof SIZES
  /** False if the body scrolls by itself. */
  scrollable?: boolean
  /** Skips the opening animation of a sheet that is visible from the start. */
  immediate?: boolean
  /** Renders the hidden sheet in advance, so that it opens faster. */
  prerender?: boolean
  /**
   * Whether the sheet only asks a question. `watchFrontSheet` ignores such sheets, because the player
   * continues with the same page or sheet after the answer.
   */
  isQuestion?: boolean
  /** The player can't close the sheet now. */
  locked?: boolean
  /**
   * Why the sheet's action isn't possible any more, or false while it is. If there is a reason, the sheet
   * closes and a toast shows it. Pass false while the player's own request is in flight: an offer may have
   * ended because this player has just taken it.
   */
  closedReason?: string | false
  style?: StyleProp<ViewStyle>
  testID?: string
}

/**
 * A bottom sheet takes `heightShare` of the window, but at least `minHeight` if the window is that high.
 * Without `heightShare`, it is as high as its content.
 */
const SIZES = {
  compact: { dialogWidth: 400, heightShare: undefined, minHeight: 0 },
  default: { dialogWidth: 520, heightShare: 0.62, minHeight: 250 },
  tall: { dialogWidth: 640, heightShare: 0.88, minHeight: 700 },
}

/** In lower panels, a fixed header and footer would leave no space for a field, so the whole panel scrolls. */
const MIN_HEIGHT_FOR_FOOTER = 250

/** By then, the closing animation has ended. */
const CLOSING_MS = duration.fast + 40

/** The app's modal panel: at the bottom of the screen on phones, a centred dialog in wider windows. */
export function Sheet({
  immediate = false,
  prerender = false,
  closedReason = false,
  ...sheet
}: SheetProps) {
  const [window, setWindow] = useState<'none' | 'opening' | 'open'>(() => {
    if (!sheet.visible) return 'none'
    return immediate ? 'open' : 'opening'
  })
  if (sheet.visible && window === 'none') setWindow('opening')
  const close = useEffectEvent(sheet.onClose)
  const reason = sheet.visible && closedReason
  useEffect(() => {
    if (!reason) return
    toast.info(reason)
    close()
  }, [reason])
  const isPrerendered = window === 'none'
  if (isPrerendered && !prerender) return null
  return (
    <KeepState isShown={!isPrerendered}>
      <SheetWindow
        {...sheet}
        visible={sheet.visible || isPrerendered}
        isPrerendered={isPrerendered}
        startsOpen={window === 'open'}
        onClosed={() => setWindow('none')}
      />
    </KeepState>
  )
}

type SheetWindowProps = Omit<SheetProps, 'immediate' | 'ahead' | 'over'> & {
  isPrerendered: boolean
  startsOpen: boolean
  onClosed: () => void
}

/** Stays mounted until the closing animation has ended. */
function SheetWindow({
  visible,
  onClose,
  title,
  subtitle,
  headerRight,
  children,
  footer,
  size = 'default',
  scrollable = true,
  style,
  locked = false,
  isQuestion = false,
  testID,
  isPrerendered,
  startsOpen,
  onClosed,
}: SheetWindowProps) {
  const { theme } = useTheme()
  const { prefersDialog: isDialog } = useBreakpoint()
  const window = useWindowDimensions()
  const insets = useSafeAreaInsets()
  const { fading, entering } = useSheetMotion({ visible, isDialog, startsOpen })
  const { ms } = useMotion()
  const finishClosing = useEffectEvent(onClosed)
  useEffect(() => {
    if (visible) return
    const closing = setTimeout(finishClosing, ms(CLOSING_MS))
    return () => clearTimeout(closing)
  }, [visible, ms])
  const requestClose = useEffectEvent(() => {
    if (visible && !locked) onClose()
  })
  useEffect(() => registerNativeOverlay(() => requestClose()), [])
  // A layout effect, to register the sheet before the steps inside it: "Back" closes the latest one first.
  useLayoutEffect(
    () => (visible ? backNavigation.addLayer(() => requestClose()) : undefined),
    [visible],
  )
  useRegisterSheet(visible && !isQuestion)

  const { dialogWidth, heightShare, minHeight } = SIZES[size]
  // A dialog is as high as its content. But on Android, a body that fills the panel has no height of its own
  // and would be invisible, so the dialog needs a fixed height.
  const hasFixedHeight = !isDialog || (!scrollable && Platform.OS === 'android')
  const share = heightShare && Math.round(window.height * heightShare)
  const maxSheetHeight = window.height - insets.top - spacing.lg
  const fixedHeight =
    hasFixedHeight && share ? Math.max(share, Math.min(minHeight, maxSheetHeight)) : undefined
  const maxHeight = fixedHeight ?? window.height * 0.9
  // Not on Android, which opens a full-screen editor for fields in such low windows.
  const scrollsWhole = scrollable && maxHeight < MIN_HEIGHT_FOR_FOOTER && Platform.OS === 'web'
  const bottomSpace = Math.max(insets.bottom, spacing.lg)

  return (
    <ModalWindow
      label={title}
      isPrerendered={isPrerendered}
      isClosing={!visible}
      onClose={locked ? () => undefined : onClose}
    >
      <SlideInGuard>
        <SheetView
          style={[StyleSheet.absoluteFill, { backgroundColor: theme.colors.scrim }, fading]}
        >
          <Pressable
            role="button"
            aria-label="Close"
            // Screen readers use the close button in the header instead.
            aria-hidden={title !== undefined || locked}
            tabIndex={-1}
            onPress={locked ? undefined : onClose}
            style={styles.scrim}
          />
        </SheetView>
        <View style={[styles.layer, { justifyContent: isDialog ? 'center' : 'flex-end' }]}>
          <SheetView
            testID={testID}
            style={[
              styles.panel,
              elevation(theme, 2),
              isDialog
                ? { width: Math.min(dialogWidth, window.width - 48), borderRadius: radius.xl }
                : { width: '100%' },
              { height: fixedHeight, maxHeight },
              scrollsWhole && { overflow: 'scroll' },
              style,
              entering,
            ]}
          >
            {!isDialog && (
              <View style={[styles.grabber, { backgroundColor: theme.colors.borderStrong }]} />
            )}
            {title !== undefined && (
              <Header
                title={title}
                subtitle={subtitle}
                right={headerRight}
                onClose={locked ? undefined : onClose}
              />
            )}
            {scrollable ? (
              <ScrollView
                keyboardShouldPersistTaps="handled"
                style={scrollsWhole && { flexShrink: 0 }}
                contentContainerStyle={{
                  padding: spacing.lg,
                  paddingTop: title === undefined ? spacing.lg : spacing.sm,
                  paddingBottom: footer ? spacing.lg : bottomSpace,
                }}
              >
                {children}
              </ScrollView>
            ) : (
              <View style={styles.plainBody}>{children}</View>
            )}
            {footer && (
              <View
                style={[
                  styles.footer,
                  {
                    paddingBottom: isDialog ? spacing.lg : bottomSpace,
                    borderColor: theme.colors.border,
                  },
                ]}
              >
                {footer}
              </View>
            )}
          </SheetView>
        </View>
      </SlideInGuard>
      <ToastViewport />
    </ModalWindow>
  )
}

type HeaderProps = { title: string; subtitle?: string; right: ReactNode; onClose?: () => void }

function Header({ title, subtitle, right, onClose }: HeaderProps) {
  return (
    <View style={styles.header}>
      <View style={styles.titles}>
        {/* Up to four lines, because an outcome's title ends with its line, such as "+3.5". Players must see
            that to know what they buy. */}
        <Text variant="h2" numberOfLines={4}>
          {title}
        </Text>
        {subtitle ? (
          <Text variant="caption" color="textSecondary" numberOfLines={1}>
            {subtitle}
          </Text>
        ) : null}
      </View>
      {right}
      {onClose && (
        <Icon.Button
          icon="x"
          size={20}
          color="textSecondary"
          label="Close"
          reach={10}
          onPress={onClose}
        />
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  scrim: { flex: 1, cursor: 'auto' },
  layer: { flex: 1, alignItems: 'center', pointerEvents: 'box-none' },
  panel: {
    flexShrink: 1,
    borderTopLeftRadius: radius.xl,
    borderTopRightRadius: radius.xl,
    overflow: 'hidden',
  },
  grabber: { alignSelf: 'center', width: 36, height: 4, marginTop: spacing.sm, borderRadius: 2 },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    padding: spacing.lg,
    paddingBottom: spacing.sm,
  },
  titles: { flex: 1, gap: 2 },
  plainBody: { flexGrow: 1, flexShrink: 1 },
  footer: { gap: spacing.sm, padding: spacing.lg, borderTopWidth: 1 },
})

import { openLayers } from '@quorvex/platform/openLayers'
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
import { Kept } from '../layout/Kept'
import { useMotion } from '../motion/motion'
import { Icon } from '../pictures/Icon'
import { Text } from '../text/Text'
import { useBreakpoint } from '../theme/breakpoints'
import { useTheme } from '../theme/ThemeProvider'
import { elevation } from '../theme/themes'
import { duration, radius, spacing } from '../theme/tokens'
import { Arrival } from './Arrival'
import { useIsOpening } from './inFront'
import { ModalWindow } from './ModalWindow'
import { registerNativeOverlay } from './nativeOverlays'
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
  /** A strip that stays under the body. */
  footer?: ReactNode
  size?: keyof typeof SIZES
  /** Off for a body that scrolls by itself. */
  scrollable?: boolean
  /** A sheet that is visible from the start shows at once, without its opening animation. */
  immediate?: boolean
  /** Draws the sheet before it is visible, for it to show the sooner. Nobody finds it until then. */
  ahead?: boolean
  /** Asks something in passing: whoever answers is back where they were. */
  isQuestion?: boolean
  /** Can't be left for now: there is nothing to close it with. */
  locked?: boolean
  /**
   * Why what it offers can't be done any more: it closes then, and a toast says so. Not said while the player's own
   * press waits for its answer, which may be all that has ended it.
   */
  over?: string | false
  style?: StyleProp<ViewStyle>
  testID?: string
}

/**
 * A bottom sheet without a share of the window's height is as high as its content. In a low window it
 * takes more than its share, where there is as much.
 */
const SIZES = {
  compact: { dialogWidth: 400, heightShare: undefined, leastHeight: 0 },
  default: { dialogWidth: 520, heightShare: 0.62, leastHeight: 250 },
  tall: { dialogWidth: 640, heightShare: 0.88, leastHeight: 700 },
}

/** In a lower panel the heading and the footer would leave less than a field between them. */
const LOWEST_FOR_FOOTER = 250

/** It has left the screen by then. */
const GONE_AFTER_MS = duration.fast + 40

/** The app's modal panel: from the bottom on phones, a centred dialog on wider windows. */
export function Sheet({ immediate = false, ahead = false, over = false, ...sheet }: SheetProps) {
  const [window, setWindow] = useState<'none' | 'opening' | 'open'>(() => {
    if (!sheet.visible) return 'none'
    return immediate ? 'open' : 'opening'
  })
  if (sheet.visible && window === 'none') setWindow('opening')
  const end = useEffectEvent(sheet.onClose)
  const reason = sheet.visible && over
  useEffect(() => {
    if (!reason) return
    toast.info(reason)
    end()
  }, [reason])
  const isAhead = window === 'none'
  if (isAhead && !ahead) return null
  return (
    <Kept isShown={!isAhead}>
      <SheetWindow
        {...sheet}
        visible={sheet.visible || isAhead}
        isAhead={isAhead}
        startsOpen={window === 'open'}
        onGone={() => setWindow('none')}
      />
    </Kept>
  )
}

type SheetWindowProps = Omit<SheetProps, 'immediate' | 'ahead' | 'over'> & {
  isAhead: boolean
  startsOpen: boolean
  onGone: () => void
}

/** Lives as long as the native window does, so a little longer than the sheet is visible. */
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
  isAhead,
  startsOpen,
  onGone,
}: SheetWindowProps) {
  const { theme } = useTheme()
  const { prefersDialog: isDialog } = useBreakpoint()
  const window = useWindowDimensions()
  const insets = useSafeAreaInsets()
  const { fading, entering } = useSheetMotion({ visible, isDialog, startsOpen })
  const { ms } = useMotion()
  const endWindow = useEffectEvent(onGone)
  useEffect(() => {
    if (visible) return
    const closing = setTimeout(endWindow, ms(GONE_AFTER_MS))
    return () => clearTimeout(closing)
  }, [visible, ms])
  const leave = useEffectEvent(() => {
    if (visible && !locked) onClose()
  })
  useEffect(() => registerNativeOverlay(() => leave()), [])
  // Before what shows in it: "Back" leads out of that first.
  useLayoutEffect(() => (visible ? openLayers.add(() => leave()) : undefined), [visible])
  useIsOpening(visible && !isQuestion)

  const { dialogWidth, heightShare, leastHeight } = SIZES[size]
  // A dialog is as high as its content, but Android finds no height in a body that fills the panel
  // and would draw none of it.
  const hasFixedHeight = !isDialog || (!scrollable && Platform.OS === 'android')
  const share = heightShare && Math.round(window.height * heightShare)
  const highest = window.height - insets.top - spacing.lg
  const fixedHeight =
    hasFixedHeight && share ? Math.max(share, Math.min(leastHeight, highest)) : undefined
  const maxHeight = fixedHeight ?? window.height * 0.9
  // Android edits a field of such a low window in one of its own.
  const scrollsWhole = scrollable && maxHeight < LOWEST_FOR_FOOTER && Platform.OS === 'web'
  const bottomSpace = Math.max(insets.bottom, spacing.lg)

  return (
    <ModalWindow
      label={title}
      isAhead={isAhead}
      isClosing={!visible}
      onClose={locked ? () => undefined : onClose}
    >
      <Arrival>
        <SheetView
          style={[StyleSheet.absoluteFill, { backgroundColor: theme.colors.scrim }, fading]}
        >
          <Pressable
            role="button"
            aria-label="Close"
            // The header's own button says it already.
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
      </Arrival>
      <ToastViewport />
    </ModalWindow>
  )
}

type HeaderProps = { title: string; subtitle?: string; right: ReactNode; onClose?: () => void }

function Header({ title, subtitle, right, onClose }: HeaderProps) {
  return (
    <View style={styles.header}>
      <View style={styles.titles}>
        {/* An outcome's title ends in its line: without it, nobody would know what they buy. */}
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

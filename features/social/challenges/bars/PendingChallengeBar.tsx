import { useAcceptH2H, useDeclineH2H } from '@quorvex/exchange/orders'
import { SLIP_BAR_HEIGHT, useChallengeBar, usePageFooter, useSlip } from '@quorvex/exchange/slip'
import { useTabBarHeight } from '@quorvex/frame'
import { usePlayerNames } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import {
  Avatar,
  elevation,
  HStack,
  Icon,
  layout,
  radius,
  spacing,
  Text,
  useBreakpoint,
  usePressCover,
  useTheme,
} from '@quorvex/ui'
import { usePathname } from 'expo-router'
import { useEffect, useState } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { ACCEPT_TOASTS, DECLINE_TOASTS, isPending, useH2HInbox } from '../queries'
import { challengerIds, headlineOf } from './challengers'
import { PendingChallenges } from './PendingChallenges'

const MAX_FACES = 3
const PILL_HEIGHT = 48

/** Floats above every tab while the player has received challenges that they haven't answered. */
export function PendingChallengeBar() {
  const { authenticated } = useApi()
  return authenticated ? <OwnChallenges /> : null
}

function OwnChallenges() {
  const pathname = usePathname()
  const pending = (useH2HInbox().data ?? []).filter(isPending)
  const challengers = challengerIds(pending)
  const { byId } = usePlayerNames(challengers)
  const { isDesktopFull } = useBreakpoint()
  const tabBarHeight = useTabBarHeight()
  // The height of the page's footer includes the room below it for the slip's bar.
  const footer = usePageFooter(({ height }) => height)
  const [isExpanded, setIsExpanded] = useState(false)
  const [armedId, setArmedId] = useState<string>()
  // Called here and not in the panel, which the player may close before the response arrives.
  const accept = useAcceptH2H(ACCEPT_TOASTS)
  const decline = useDeclineH2H(DECLINE_TOASTS)

  // The portfolio shows the same challenges as cards, and so does their own page.
  const isShownElsewhere = ['/h2h', '/portfolio'].some(path => pathname.startsWith(path))
  const isShown = pending.length > 0 && !isShownElsewhere
  const hasSlipBar = useSlip(({ selections }) => selections.length > 0) && !isDesktopFull
  useEffect(() => {
    if (isShown) return () => useChallengeBar.setState({ height: 0 })
  }, [isShown])
  // Otherwise the next challenge would open the panel by itself, over what the player is about to press.
  if (pending.length === 0 && isExpanded) setIsExpanded(false)
  const slipBarHeight = hasSlipBar ? SLIP_BAR_HEIGHT + spacing.sm : 0
  const bottom = tabBarHeight + spacing.sm + (footer || slipBarHeight)
  const place = {
    position: 'absolute',
    zIndex: 30,
    left: spacing.lg,
    right: spacing.lg,
    bottom,
  } as const
  const [height, setHeight] = useState(0)
  const { pressCover } = usePressCover(`${isShown && bottom}`)
  if (!isShown) {
    // A press on the bar that comes just after it has disappeared must not hit the page beneath it.
    return pressCover && <View style={[place, { height }]}>{pressCover}</View>
  }

  const named = challengers.flatMap(id => byId.get(id) ?? [])
  const headline = headlineOf(named[0]?.name, challengers.length)
  return (
    <View
      role="region"
      aria-label={headline}
      tabIndex={-1}
      // Pages add this height to their bottom padding, so that the bar doesn't cover the end of a list.
      onLayout={({ nativeEvent: { layout } }) => {
        setHeight(layout.height)
        useChallengeBar.setState({ height: layout.height + spacing.sm })
      }}
      style={[styles.bar, place]}
    >
      {isExpanded ? (
        <PendingChallenges
          headline={headline}
          pending={pending}
          armedId={armedId}
          onArm={setArmedId}
          accept={accept}
          decline={decline}
          onCollapse={() => setIsExpanded(false)}
        />
      ) : (
        <Pill headline={headline} faces={named} onPress={() => setIsExpanded(true)} />
      )}
      {pressCover}
    </View>
  )
}

type PillProps = {
  headline: string
  faces: { playerId: string; name: string; avatarUrl?: string }[]
  onPress: () => void
}

function Pill({ headline, faces, onPress }: PillProps) {
  const { theme } = useTheme()
  return (
    <Pressable
      role="button"
      aria-label={`${headline}. Respond.`}
      testID="pending-challenge-pill"
      onPress={onPress}
      style={[
        elevation(theme, 1),
        {
          width: '100%',
          maxWidth: layout.contentNarrow,
          flexDirection: 'row',
          alignItems: 'center',
          gap: spacing.sm,
          minHeight: PILL_HEIGHT,
          paddingHorizontal: spacing.md,
          paddingVertical: spacing.xs,
          borderRadius: radius.pill,
        },
      ]}
    >
      <HStack gap="none">
        {faces.slice(0, MAX_FACES).map(({ playerId, name, avatarUrl }, index) => (
          <View
            key={playerId}
            style={{
              marginLeft: index === 0 ? 0 : -10,
              borderWidth: 2,
              borderColor: theme.colors.raised,
              borderRadius: radius.pill,
            }}
          >
            <Avatar name={name} uri={avatarUrl} size={26} />
          </View>
        ))}
      </HStack>
      <Text variant="bodyMedium" numberOfLines={2} style={{ flex: 1, minWidth: 0 }}>
        {headline}
      </Text>
      <Text variant="bodyMedium" color="link">
        Respond
      </Text>
      <Icon name="chevron-right" size={16} color="link" />
    </Pressable>
  )
}

const styles = StyleSheet.create({
  // In browsers, `box-none` only works in a style sheet.
  bar: { alignItems: 'center', pointerEvents: 'box-none' },
})

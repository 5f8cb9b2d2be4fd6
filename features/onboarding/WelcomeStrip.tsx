/*
 * Greets visitors who aren't signed in with a large card or, after they have dismissed it, with a
 * small reminder that opens the card again. `WelcomeStrip` holds that choice through the dismissal
 * hook, and the two views only call back to change it. The card takes its words from the referral
 * lookup and leads to the pages for signing up and signing in.
 */
import { useReferralInfo, welcomeContent } from '@quorvex/frame/attribution'
import { useApi } from '@quorvex/frame/session'
import {
  Avatar,
  Box,
  Button,
  Card,
  Divider,
  HStack,
  Icon,
  type IconName,
  spacing,
  Text,
  useBreakpoint,
  useTheme,
  VStack,
} from '@quorvex/ui'
import { router } from 'expo-router'
import { Pressable } from 'react-native'
import { useWelcomeDismissal } from './welcomeDismissal'

/**
 * The titles also serve as React keys, so they must differ. The tests look for the first one to
 * tell whether the card is open.
 */
const POINTS: { icon: IconName; title: string; text: string }[] = [
  {
    icon: 'users',
    title: 'No sportsbook',
    text: 'Every price is another player taking the other side, not a house edge.',
  },
  {
    icon: 'percent',
    title: 'You set the price',
    text: 'Name the odds you want, or take one already resting on the board.',
  },
  {
    icon: 'hand-coins',
    title: 'Leave whenever',
    text: 'Sell a position back to the market before the game ends.',
  },
]

/** Welcomes visitors. If a referral link brought them here, shows its offer. */
export function WelcomeStrip() {
  const { ready, authenticated } = useApi()
  const [dismissed, setDismissed] = useWelcomeDismissal()
  // Waits for both the dismissal and the session. Otherwise, the card could appear for a moment to
  // a signed-in player or to a visitor who has dismissed it.
  if (dismissed === undefined || !ready || authenticated) return null
  return dismissed ? (
    <Reminder onOpen={() => setDismissed(false)} />
  ) : (
    <Welcome onDismiss={() => setDismissed(true)} />
  )
}

/**
 * The label replaces both texts for screen readers. The minimum height keeps the row easy to press
 * although its text is small.
 */
function Reminder({ onOpen }: { onOpen: () => void }) {
  return (
    <Pressable accessibilityRole="button" accessibilityLabel="What is Quorvex?" onPress={onOpen}>
      <HStack gap="sm" style={{ minHeight: 44 }}>
        <Icon name="info" size={16} color="textSecondary" />
        <Text variant="caption" color="textSecondary" style={{ flex: 1 }}>
          New here? Every price is set by another player, not a house.
        </Text>
        <Text variant="caption" color="link">
          How it works
        </Text>
      </HStack>
    </Pressable>
  )
}

/**
 * Signing up or in doesn't dismiss the card, so a visitor who turns back without finishing still
 * finds it.
 */
function Welcome({ onDismiss }: { onDismiss: () => void }) {
  const { data: lookup } = useReferralInfo()
  const { isMobile, isDesktop } = useBreakpoint()
  const { kind, headline, detail } = welcomeContent(lookup)
  // Any kind except 'generic' counts as an offer and changes the tone, the icon and the sign-up
  // button. A kind that is added later is therefore treated as an offer too.
  const isPersonal = kind !== 'generic'
  // On a desktop, the points stand side by side and share the width equally through `flex`. On
  // smaller screens, they stand below one another.
  const Points = isDesktop ? HStack : VStack
  return (
    <Card tone={isPersonal ? 'accent' : 'default'} gap="lg" padding="xl">
      <HStack gap="md" align="flex-start">
        <ReferrerPicture
          picture={isPersonal ? lookup?.referrer?.profile_pic : undefined}
          icon={kind === 'sweepstakes' ? 'ticket' : isPersonal ? 'hand-coins' : 'zap'}
        />
        <Text
          variant={isMobile ? 'h1' : 'display'}
          role="heading"
          aria-level={2}
          numberOfLines={3}
          adjustsFontSizeToFit
          style={{ flex: 1 }}
        >
          {headline}
        </Text>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="Dismiss"
          hitSlop={12}
          onPress={onDismiss}
        >
          <Icon name="x" size={20} color="textTertiary" />
        </Pressable>
      </HStack>
      <Text variant="bodyLarge" color="textSecondary">
        {detail}
      </Text>
      <HStack gap="md" style={{ flexWrap: 'wrap' }}>
        <Button
          size="lg"
          title={isPersonal ? 'Claim it — sign up' : 'Create an account'}
          onPress={() => router.push('/(auth)/phone')}
        />
        <Button
          size="lg"
          variant="secondary"
          title="Sign in"
          onPress={() => router.push('/(auth)/sign-in')}
        />
      </HStack>
      <Divider />
      <Points gap="lg" align="flex-start">
        {POINTS.map(({ icon, title, text }) => (
          <HStack key={title} gap="md" align="flex-start" flex={isDesktop ? 1 : undefined}>
            <Icon name={icon} size={20} color="primary" />
            <VStack flex={1} style={{ gap: spacing.xs }}>
              <Text variant="bodyMedium">{title}</Text>
              <Text variant="caption" color="textSecondary">
                {text}
              </Text>
            </VStack>
          </HStack>
        ))}
      </Points>
    </Card>
  )
}

/**
 * The picture and the icon's box have the same size of 48, so the headline keeps its place when
 * the lookup brings a picture. An empty address counts as no picture.
 */
function ReferrerPicture({ picture, icon }: { picture?: string | null; icon: IconName }) {
  const { colors } = useTheme().theme
  if (picture) return <Avatar uri={picture} size={48} />
  return (
    <Box
      align="center"
      justify="center"
      radius="md"
      style={{ width: 48, height: 48, backgroundColor: colors.primary }}
    >
      <Icon name={icon} size={24} color="textInverse" />
    </Box>
  )
}

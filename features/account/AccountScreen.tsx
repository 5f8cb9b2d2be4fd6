/*
 * Shows the signed-in player's account: identity, profile, links to further settings, theme,
 * password, support and signing out. `Account` loads the player with `useMe` and picks one of
 * three states: placeholders while the first load is pending, the sections once there is a player,
 * or a message with a retry. The loaded player is passed down as a prop, so the cards and sections
 * that depend on it don't handle a missing player. The sign-out button stays apart from the
 * sections, because it must also work without them.
 */
import type { CurrentPlayer } from '@quorvex/api'
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { useSignOut } from '@quorvex/features/signIn'
import { AppearanceToggle, goBack } from '@quorvex/frame'
import { useMe } from '@quorvex/frame/player'
import { usePullToRefresh } from '@quorvex/frame/queries'
import { AboveKeyboard } from '@quorvex/platform/AboveKeyboard'
import {
  Button,
  ContentContainer,
  EmptyState,
  HStack,
  Icon,
  PageHeader,
  Skeleton,
  spacing,
  Text,
  VStack,
} from '@quorvex/ui'
import { router } from 'expo-router'
import { RefreshControl, ScrollView } from 'react-native'
import { IdentityCard } from './IdentityCard'
import { ProfileCard } from './ProfileCard'
import { RequireAuth } from './RequireAuth'
import { LinkSection, Note, Section, SectionButton } from './Section'
import { SettingSections } from './SettingSections'
import { SupportSections } from './SupportSections'

/**
 * The query for the player sits in the inner component, so it doesn't start until `RequireAuth`
 * renders its children.
 */
export function AccountScreen() {
  return (
    <RequireAuth>
      <Account />
    </RequireAuth>
  )
}

/**
 * The data is checked before the failure message is chosen, so a player that is already loaded
 * stays on screen if a later refresh fails. The message appears only if loading has ended and
 * there is no player at all.
 */
function Account() {
  const me = useMe()
  // Pulling down and the retry button of the failure message run the same refetch.
  const refresh = usePullToRefresh(me.refetch)
  const paddingBottom = useScrollBottomPadding()
  return (
    <AboveKeyboard offset={0} style={{ flex: 1 }}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        refreshControl={<RefreshControl {...refresh} />}
      >
        <ContentContainer style={{ paddingBottom, gap: spacing.xl }}>
          {me.isPending ? (
            <VStack style={{ paddingTop: spacing.xl }}>
              <Skeleton.Box height={72} />
              <Skeleton.Box height={240} />
            </VStack>
          ) : me.data ? (
            <Sections player={me.data} />
          ) : (
            <EmptyState title="Couldn't load your account" onRetry={me.refetch} />
          )}
          {!me.isPending && <SignOutButton />}
        </ContentContainer>
      </ScrollView>
    </AboveKeyboard>
  )
}

function Sections({ player }: { player: CurrentPlayer }) {
  // Dropping missing or empty parts before joining avoids a stray space: with only the last name
  // "Lee" this gives "Lee", not " Lee". Without either name it is an empty string, and the
  // subtitle then asks the player to add one.
  const fullName = [player.first_name, player.last_name].filter(Boolean).join(' ')
  return (
    <>
      <PageHeader
        title={`@${player.username ?? ''}`}
        subtitle={fullName || 'Add your name below'}
        onBack={() => goBack('/(tabs)/portfolio')}
      />
      <IdentityCard player={player} />
      <ProfileCard player={player} />
      <LinkSection
        title="How it works"
        heading="How Quorvex works"
        text="Prices, selling a position, contests, groups and head-to-head."
        action="Open the guide"
        href="/account/guide"
      />
      <LinkSection
        title="Notifications"
        text="Choose what reaches you and how, and set quiet hours."
        action="Notification settings"
        href="/account/notifications"
        testID="account-notifications"
      />
      <LinkSection
        title="Privacy"
        heading="Who can see your trades"
        text="Choose who sees what you traded, and share with a group."
        action="Privacy settings"
        href="/account/privacy"
      />
      <Section title="Appearance">
        <VStack gap="none">
          <Text variant="bodyMedium">Theme</Text>
          <Note text="System follows your device. Light and dark override it." />
        </VStack>
        <AppearanceToggle />
      </Section>
      <PasswordSection hasPassword={!player.no_password} />
      <SettingSections />
      <SupportSections player={player} />
    </>
  )
}

/**
 * The caller passes the negation of `no_password`, so a player without that flag counts as having
 * a password. A player who has none is sent to the onboarding profile, because the form for
 * changing a password can't be submitted without the current one.
 */
function PasswordSection({ hasPassword }: { hasPassword: boolean }) {
  return (
    <Section title="Security">
      <HStack>
        <VStack gap="none" flex={1}>
          <Text variant="bodyMedium">Password</Text>
          <Note
            text={
              hasPassword
                ? 'Set — you can sign in without waiting for a text.'
                : 'Not set — you can only sign in with a texted code.'
            }
          />
        </VStack>
        {!hasPassword && <Icon name="triangle-alert" size={18} color="warning" />}
      </HStack>
      {hasPassword ? (
        <SectionButton title="Change password" onPress={() => router.push('/change-password')} />
      ) : (
        <SectionButton
          title="Add a password"
          onPress={() => router.push('/(onboarding)/profile')}
        />
      )}
    </Section>
  )
}

/** Doesn't navigate after signing out, because `RequireAuth` then redirects to the markets. */
function SignOutButton() {
  // Signing out needs nothing from the loaded player, which is why `Account` can offer it even
  // when the account couldn't be loaded.
  const signOut = useSignOut()
  return (
    <Button
      title="Sign out"
      variant="destructive"
      size="lg"
      fullWidth
      loading={signOut.isPending}
      testID="account-sign-out"
      onPress={() => signOut.mutate()}
    />
  )
}

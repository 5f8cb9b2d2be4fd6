/*
 * Shows the last step of the wizard: the promo balance, a prompt to verify the player's identity,
 * and the ways out of the wizard. Nothing is saved here. The balance and the referral load
 * separately, and the page doesn't wait for them: the promo card and the reward text appear when
 * their data arrives. "Start playing" depends on the page from which the wizard was opened, while
 * the link below it replaces the wizard with the identity check.
 */
import { safeNextPath } from '@quorvex/features/signIn'
import { replaceFinishedPage } from '@quorvex/frame'
import { useBalance, useMyReferral } from '@quorvex/frame/player'
import { Announced } from '@quorvex/platform/Announced'
import { Button, Card, formatMoney, HStack, Icon, Text, VStack } from '@quorvex/ui'
import { router, useLocalSearchParams, useNavigation } from 'expo-router'
import { rewardText } from './rewardText'
import type { StepProps } from './StepPage'

/**
 * Routes where nothing can be played. "Start playing" doesn't return to them,
 * even if the wizard was opened there.
 */
const SETTINGS = /^(account|wallet)/

export function WelcomeStep({ wizard: { player, finish } }: StepProps) {
  const { data: balance } = useBalance()
  const { data: referral } = useMyReferral()
  const { next } = useLocalSearchParams<{ next?: string }>()
  // The route below the topmost one in the parent navigator: for routes A and B this is A. It's
  // undefined if there is only one route or no parent.
  const opener = useNavigation().getParent()?.getState()?.routes.at(-2)?.name
  // Without a known opener there is no page to return to, so it counts as having no games. The
  // pattern tests only the start of the name: "wallet/history" is a settings route, "my-wallet"
  // isn't.
  const hasGames = opener !== undefined && !SETTINGS.test(opener)
  // Editing leaves out the welcome step, so finish is returnToApp here. The next parameter comes
  // from the URL and is therefore passed through safeNextPath before it is opened.
  const play = hasGames ? finish : () => replaceFinishedPage(safeNextPath(next))
  // A balance that hasn't loaded counts as 0, which hides the card.
  const promo = balance?.promo_balance ?? 0
  // Undefined unless a pending referral has a description or an amount. The card and the link then
  // mention only the verification.
  const reward = rewardText(referral)
  return (
    <VStack gap="lg" flex={1}>
      <VStack gap="lg" flex={1} justify="center">
        <VStack gap="sm" align="center">
          <Text style={{ fontSize: 56, lineHeight: 68 }}>🎉</Text>
          <Text variant="h1" align="center" role="heading" aria-level={1}>
            {player.first_name ? `You're in, ${player.first_name}` : "You're in"}
          </Text>
          <Announced>
            <Text color="textSecondary" align="center">
              Your account is set up. Here's what you've got.
            </Text>
          </Announced>
        </VStack>
        {promo > 0 && (
          <Card gap="xs">
            <Text variant="label" color="textSecondary">
              PROMO BUCKS
            </Text>
            <Text variant="numLg">{formatMoney(promo, { currency: 'P' })}</Text>
            <Text variant="caption" color="textSecondary">
              Yours to play with now — no deposit needed. Trade against other players on any game in
              the app.
            </Text>
          </Card>
        )}
        <Card gap="sm">
          <HStack gap="sm">
            <Icon name="lock" size={18} color="textSecondary" />
            <Text variant="bodyMedium">Verify to unlock real money</Text>
          </HStack>
          {reward && (
            <Text>
              {referral?.referrer_username
                ? `${referral.referrer_username} sent you ${reward} — verify your identity to claim it.`
                : `${reward} is waiting on your account — verify your identity to claim it.`}
            </Text>
          )}
          <Text variant="caption" color="textSecondary">
            Verifying also lets you deposit, withdraw and trade with real money. It takes a couple
            of minutes and you can do it any time.
          </Text>
        </Card>
      </VStack>
      <VStack gap="sm">
        <Button title="Start playing" size="lg" fullWidth onPress={play} />
        <Button
          title={reward ? `Verify now and claim ${reward}` : 'Verify my identity'}
          variant="link"
          onPress={() => router.replace('/verify-identity')}
        />
      </VStack>
    </VStack>
  )
}

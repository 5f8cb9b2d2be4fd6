import { useBalance, useMyReferral } from '@quorvex/frame/player'
import { isUnderMinAge, MIN_AGE } from '@quorvex/frame/profileRules'
import { Button, Card, formatMoney, HStack, Icon, Text, VStack } from '@quorvex/ui'
import { router } from 'expo-router'
import type { ReactNode } from 'react'
import { rewardText } from './rewardText'
import type { StepProps } from './StepPage'

export function WelcomeStep({ wizard: { player, finish } }: StepProps) {
  const { data: balance } = useBalance()
  const { data: referral } = useMyReferral()
  const promo = Number(balance?.promo_balance) || 0
  const reward = rewardText(referral)
  const isTooYoung = isUnderMinAge(player.dob)
  const verify = () => {
    const check = '/verify-identity'
    if (router.canGoBack()) return router.dismissTo(check)
    // After a reload nothing stands behind this page, and the check has to lead back to the player's place.
    finish()
    router.push(check)
  }
  return (
    <VStack gap="lg" flex={1}>
      <VStack gap="lg" flex={1} justify="center">
        <VStack gap="sm" align="center">
          <Text style={{ fontSize: 56, lineHeight: 68 }}>🎉</Text>
          <Text variant="h1" align="center" role="heading" aria-level={1}>
            {player.first_name ? `You're in, ${player.first_name}` : "You're in"}
          </Text>
          <Text color="textSecondary" align="center">
            Your account is set up. Here's what you've got.
          </Text>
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
        {isTooYoung ? (
          <RealMoney
            title={`Real money opens when you’re ${MIN_AGE}`}
            text="Until then you can trade and play with Zelto Coins."
          />
        ) : (
          <RealMoney
            title="Verify to unlock real money"
            text="Verifying also lets you deposit, withdraw and trade with real money. It takes a couple of minutes and you can do it any time."
          >
            {reward && (
              <Text>
                {referral?.referrer_username
                  ? `${referral.referrer_username} sent you ${reward} — verify your identity to claim it.`
                  : `${reward} is waiting on your account — verify your identity to claim it.`}
              </Text>
            )}
          </RealMoney>
        )}
      </VStack>
      <VStack gap="sm">
        <Button title="Start playing" size="lg" fullWidth onPress={finish} />
        {!isTooYoung && (
          <Button
            title={reward ? `Verify now and claim ${reward}` : 'Verify my identity'}
            variant="link"
            onPress={verify}
          />
        )}
      </VStack>
    </VStack>
  )
}

type RealMoneyProps = { title: string; text: string; children?: ReactNode }

function RealMoney({ title, text, children }: RealMoneyProps) {
  return (
    <Card gap="sm">
      <HStack gap="sm">
        <Icon name="lock" size={18} color="textSecondary" />
        <Text variant="bodyMedium">{title}</Text>
      </HStack>
      {children}
      <Text variant="caption" color="textSecondary">
        {text}
      </Text>
    </Card>
  )
}

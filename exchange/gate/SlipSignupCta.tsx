import { navigateFromOverlay } from '@quorvex/frame'
import { useReferralInfo, welcomeContent } from '@quorvex/frame/attribution'
import { Box, Button, HStack, Icon, Text, VStack } from '@quorvex/ui'
import { router } from 'expo-router'
import { ScrollView, useWindowDimensions } from 'react-native'

type SlipSignupCtaProps = {
  /** Closes the overlay that holds the prompt. */
  onClose?: () => void
  /** The title of the outcome that the visitor was about to buy, or of what they were about to join. */
  side?: string
}

/** Share of the window's height. With a large font size the text scrolls, so that the buttons stay visible. */
const MAX_HEIGHT_SHARE = 0.45

/** Asks visitors to sign up, in place of the button that spends money. */
export function SlipSignupCta({ onClose, side }: SlipSignupCtaProps) {
  const { data: referral } = useReferralInfo()
  const { headline, detail } = welcomeContent(referral)
  const { height } = useWindowDimensions()
  return (
    <VStack style={{ maxHeight: height * MAX_HEIGHT_SHARE }}>
      <ScrollView style={{ flexGrow: 0 }}>
        <Box padding="md" gap="sm" radius="md" background="surfaceMuted">
          <HStack gap="sm">
            <Icon name="zap" size={14} color="primary" />
            <Text variant="bodyMedium" color="primary" style={{ flex: 1 }}>
              {headline}
            </Text>
          </HStack>
          <Text variant="caption" color="textSecondary">
            {detail}
          </Text>
          {side && (
            <Text variant="caption" color="textSecondary">
              {`You were about to take ${side}.`}
            </Text>
          )}
        </Box>
      </ScrollView>
      <Button
        title="Get started"
        size="lg"
        fullWidth
        rightIcon="arrow-right"
        testID="slip-get-started"
        onPress={() => navigateFromOverlay(onClose, () => router.push('/(auth)/phone'))}
      />
      <Button
        title="I already have an account"
        variant="ghost"
        size="sm"
        fullWidth
        onPress={() => navigateFromOverlay(onClose, () => router.push('/(auth)/sign-in'))}
      />
    </VStack>
  )
}

/*
 * Leads the player through linking a bank account, with one screen for each stage of the link.
 * `useBankLink` owns the phase, the sign-in page and the polling; the components here only choose
 * a screen by phase and pass presses back to the hook. 'awaiting' and 'unconfirmed' have their own
 * screens, while 'idle', 'starting' and 'failed' share the introduction. A completed link leaves
 * through `onLinked`, which the hook calls.
 */
import type { PaymentAccount, PlayerAddress } from '@quorvex/api'
import { useInnerPage } from '@quorvex/frame'
import { Announced } from '@quorvex/platform/Announced'
import { Button, Card, HStack, Icon, Spinner, Text, VStack } from '@quorvex/ui'
import { BulletPoints } from '../../BulletPoints'
import { StepHeading } from '../../StepHeading'
import { BlockedPageNotice } from '../../transfers/BlockedPageNotice'
import { ViewPage } from '../../ViewPage'
import { useBankLink } from './useBankLink'

type BankLinkStepProps = {
  /**
   * The link is started on this account, and its status is polled to see whether the link has
   * completed or failed.
   */
  placeholderAccount: PaymentAccount
  address: PlayerAddress
  onLinked: (account: PaymentAccount) => void
  onBack: () => void
  /**
   * Without it, the address is shown without a "Change" button. The button is disabled while a
   * link is starting, because that request already carries the id of this address.
   */
  onChangeAddress?: () => void
}

export function BankLinkStep({
  placeholderAccount,
  address,
  onLinked,
  onBack,
  onChangeAddress,
}: BankLinkStepProps) {
  const link = useBankLink({ placeholder: placeholderAccount, address, onLinked })
  const isAtBank = link.phase === 'awaiting' || link.phase === 'unconfirmed'
  // Has to stay above the returns below, because hooks must run in every render. It is active only
  // while the player is expected to be at the bank, and gets `finishLater`, which goes back to the
  // introduction without stopping the polling.
  useInnerPage(isAtBank, link.finishLater)
  if (link.phase === 'awaiting') return <Waiting {...link} />
  if (link.phase === 'unconfirmed') return <Unconfirmed {...link} />

  // A failure returns to the introduction with the error above the button. The hook has dropped
  // the old sign-in page by then, so "Try again" requests a new one.
  const hasFailed = link.phase === 'failed'
  return (
    <ViewPage>
      <VStack gap="lg" paddingY="lg">
        <StepHeading
          icon="wallet"
          title="Link your bank"
          text="You will sign in with your bank through Plaid. It takes about a minute, and it is the last step."
        />
        <BulletPoints
          points={[
            ['lock', 'We never see your bank username or password.'],
            ['zap', 'Withdrawals land in this account, usually within minutes.'],
            ['check', 'Most people are done in under a minute.'],
          ]}
        />
        <Card tone="sunken">
          <HStack>
            <VStack gap="xs" flex={1}>
              <Text variant="label" color="textSecondary">
                Using this address
              </Text>
              <Text>{address.street}</Text>
              <Text>{`${address.city}, ${address.state} ${address.zip}`}</Text>
            </VStack>
            {onChangeAddress && (
              <Button
                title="Change"
                variant="link"
                size="sm"
                disabled={link.phase === 'starting'}
                onPress={onChangeAddress}
              />
            )}
          </HStack>
        </Card>
        {hasFailed && (
          <Announced urgent>
            <Card tone="sunken">
              <HStack align="flex-start">
                <Icon name="triangle-alert" size={20} color="warning" />
                <Text style={{ flex: 1 }}>{link.error}</Text>
              </HStack>
            </Card>
          </Announced>
        )}
        <VStack gap="sm">
          <Button
            title={hasFailed ? 'Try again' : 'Continue to your bank'}
            fullWidth
            loading={link.phase === 'starting'}
            onPress={() => void link.start()}
          />
          <Button title="Back" variant="ghost" fullWidth onPress={onBack} />
        </VStack>
      </VStack>
    </ViewPage>
  )
}

type LinkProps = ReturnType<typeof useBankLink>

/**
 * The three buttons differ in what they keep. `openBank` shows the same sign-in page again and
 * leaves the polling alone, `startOver` drops that page and aborts the polling before it starts
 * anew, and `finishLater` only hides this screen.
 */
function Waiting({ openBank, startOver, finishLater }: LinkProps) {
  return (
    <ViewPage>
      <VStack gap="lg" paddingY="2xl">
        <Spinner size="large" />
        <StepHeading
          isCentred
          title="Waiting for your bank"
          text="Finish signing in and we will pick it up automatically. You can leave this open."
        />
        <BlockedPageNotice />
        <VStack gap="sm">
          <Button title="Open my bank again" fullWidth onPress={openBank} />
          <Button
            title="Start over"
            variant="secondary"
            fullWidth
            onPress={() => void startOver()}
          />
          <Button title="I'll finish this later" variant="ghost" fullWidth onPress={finishLater} />
        </VStack>
      </VStack>
    </ViewPage>
  )
}

/**
 * Appears once the bank's page has been closed for more than 8 seconds without a result. Polling
 * goes on behind it, so the link can still complete or fail from here; after 300 seconds with the
 * page closed it fails with a timeout message.
 */
function Unconfirmed({ startOver, finishLater }: LinkProps) {
  return (
    <ViewPage>
      <VStack gap="lg" paddingY="2xl">
        <StepHeading
          isCentred
          icon="clock"
          color="warning"
          title="Still nothing from your bank"
          text="Some banks take a few minutes to confirm. If yours is still working on it, this will finish on its own — you do not need to do anything."
        />
        <HStack justify="center" gap="sm">
          <Spinner size="small" />
          <Text color="textSecondary">Still checking…</Text>
        </HStack>
        <VStack gap="sm">
          <Button title="I cancelled — start over" fullWidth onPress={() => void startOver()} />
          <Button title="I'll finish this later" variant="ghost" fullWidth onPress={finishLater} />
        </VStack>
      </VStack>
    </ViewPage>
  )
}

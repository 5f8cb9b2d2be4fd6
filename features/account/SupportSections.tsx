/*
 * Offers help and account deletion, the latter as a request by email. The message texts and the
 * opening of links come from `support`, and the player is passed along so that a message can name
 * the account. Opening a link never rejects, which lets the support buttons discard its promise.
 * The welcome tour is the exception: it is opened inside the app, through its store.
 */
import type { CurrentPlayer } from '@quorvex/api'
import { useTourStore } from '@quorvex/features/onboarding'
import { useConfirm } from '@quorvex/frame'
import { SUPPORT_EMAIL } from '@quorvex/settings'
import { Divider } from '@quorvex/ui'
import { Note, Section, SectionButton } from './Section'
import { deletionRequest, openSupportEmail, openSupportSite, supportRequest } from './support'

/** On a device without a mail app or a browser, the buttons that need one do nothing. */
export function SupportSections({ player }: { player: CurrentPlayer }) {
  const confirm = useConfirm()
  // Asks first, then opens a prepared email. Nothing is deleted here, and the request reaches the
  // support team only if the player sends that email.
  const requestDeletion = async () => {
    // The balance warning is repeated from the section's note, because this is the last step in
    // the app before the email opens.
    const isSure = await confirm({
      title: 'Request account deletion',
      message: `This opens an email to ${SUPPORT_EMAIL} asking us to close your account. Withdraw any remaining balance first — it cannot be returned afterwards.`,
      confirmLabel: 'Continue',
      cancelLabel: 'Not now',
      destructive: true,
    })
    // Declining ends here without opening anything. The result of `openSupportEmail` is not used,
    // so a missing mail app shows no message.
    if (isSure) await openSupportEmail(deletionRequest(player))
  }
  return (
    <>
      <Section title="Support">
        <Note text="Answers to common questions, and a way to reach the team." />
        <SectionButton
          title="Open the help center"
          testID="account-support-site"
          onPress={() => void openSupportSite()}
        />
        <SectionButton
          title="Replay the welcome tour"
          variant="ghost"
          testID="account-replay-tour"
          onPress={() => useTourStore.getState().open()}
        />
        <Divider />
        <Note text={`Prefer email? Write to ${SUPPORT_EMAIL}.`} />
        <SectionButton
          title="Email support"
          testID="account-support-email"
          onPress={() => void openSupportEmail(supportRequest(player))}
        />
      </Section>
      <Section title="Delete account">
        <Note text="You can ask us to close your account and delete your personal information at any time. Withdraw any remaining balance first — we cannot return it once the account is closed. Some records are kept where the law requires it." />
        <SectionButton
          title="Request account deletion"
          variant="destructive"
          testID="account-request-deletion"
          onPress={() => void requestDeletion()}
        />
      </Section>
    </>
  )
}

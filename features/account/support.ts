import type { CurrentPlayer } from '@quorvex/api'
import { openInOtherApp, openWebPage } from '@quorvex/platform/links'
import { SUPPORT_EMAIL, SUPPORT_URL } from '@quorvex/settings'

type SupportMessage = { subject: string; body: string }

type Sender = Partial<Pick<CurrentPlayer, 'username' | 'player_id'>>

export function supportRequest(player: Sender): SupportMessage {
  return {
    subject: 'Quorvex support',
    body: `How can we help?\n\n${signature(player)}`,
  }
}

/** The app can't delete an account itself. The player sends this request to the support team instead. */
export function deletionRequest(player: Sender): SupportMessage {
  return {
    subject: 'Account deletion request',
    body: `I would like to delete my Quorvex account.\n\nI understand any remaining balance must be withdrawn first, and that some records may be retained where the law requires it.${signature(player)}`,
  }
}

export function openSupportSite(): Promise<boolean> {
  return didOpen(openWebPage(SUPPORT_URL))
}

export function openSupportEmail({ subject, body }: SupportMessage): Promise<boolean> {
  const message = `subject=${encodeURIComponent(subject)}&body=${encodeURIComponent(body)}`
  return didOpen(openInOtherApp(`mailto:${SUPPORT_EMAIL}?${message}`))
}

/** Tells the support team whose account a message is about. */
function signature({ username, player_id }: Sender): string {
  const lines = [
    username && `Username: @${username}`,
    player_id !== undefined && `Player ID: ${player_id}`,
  ].filter(Boolean)
  return lines.length > 0 ? ['\n\n---', ...lines].join('\n') : ''
}

/** Resolves to whether the link opened. Never rejects. */
function didOpen(opening: Promise<void>): Promise<boolean> {
  return opening.then(
    () => true,
    () => false,
  )
}

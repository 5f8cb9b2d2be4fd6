import { copyText as copyToClipboard } from '@quorvex/platform/clipboard'
import { hasShareSheet, openShareSheet } from '@quorvex/platform/share'
import { isDismissal } from '../../sharing/useShare'

type Copied = {
  /** The text is on the clipboard. */
  copied: boolean
  /** The system's share sheet was opened instead, whether or not the player used it. */
  shared: boolean
}

/** Copies a text to the clipboard. If that fails, opens the system's share sheet with it. */
export async function copyText(text: string): Promise<Copied> {
  try {
    await copyToClipboard(text)
    return { copied: true, shared: false }
  } catch {
    return { copied: false, shared: hasShareSheet() && (await didOpenShareSheet(text)) }
  }
}

async function didOpenShareSheet(message: string): Promise<boolean> {
  try {
    await openShareSheet({ title: '', message })
    return true
  } catch (failure) {
    return isDismissal(failure)
  }
}

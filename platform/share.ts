import { Share } from 'react-native'

export type SharedContent = { title: string; message: string; url?: string }

export function hasShareSheet(): boolean {
  return true
}

/** Opens the system share sheet and waits until it closes. */
export async function openShareSheet({ title, message, url }: SharedContent): Promise<void> {
  await Share.share({ title, message, url }, { dialogTitle: title })
}

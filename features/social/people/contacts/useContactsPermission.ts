import { useOnForeground } from '@quorvex/frame/queries'
import { openAppSettings } from '@quorvex/platform/appSettings'
import { addressBook, type ContactsPermission } from '@quorvex/platform/contacts'
import { useEffect, useState } from 'react'

export type ContactsAccess = ContactsPermission | 'unknown'

/** Whether the app may read the contacts. A reading that fails counts as "denied". */
export function useContactsPermission() {
  const [access, setAccess] = useState<ContactsAccess>('unknown')

  const tell = async (answer: Promise<ContactsPermission> | undefined) => {
    const told = (await answer?.catch(() => undefined)) ?? 'denied'
    setAccess(told)
    return told
  }
  const refresh = () => tell(addressBook?.permission())
  // biome-ignore lint/correctness/useExhaustiveDependencies: read once, when it comes on the screen
  useEffect(() => void refresh(), [])
  // The player may come back from the system's settings.
  useOnForeground(() => void refresh())

  return {
    access,
    request: () => tell(addressBook?.askPermission()),
    // Nothing is lost where the system's page doesn't open.
    openSettings: () => void openAppSettings?.().catch(() => undefined),
  }
}

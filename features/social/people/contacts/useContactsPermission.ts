import { useOnForeground } from '@quorvex/frame/queries'
import { openAppSettings } from '@quorvex/platform/appSettings'
import { addressBook, type ContactsPermission } from '@quorvex/platform/contacts'
import { useEffect, useState } from 'react'

export type ContactsAccess = ContactsPermission | 'unknown'

/** Whether the app may read the contacts. If the permission can't be determined, it counts as "denied". */
export function useContactsPermission() {
  const [access, setAccess] = useState<ContactsAccess>('unknown')

  const updateAccess = async (answer: Promise<ContactsPermission> | undefined) => {
    const permission = (await answer?.catch(() => undefined)) ?? 'denied'
    setAccess(permission)
    return permission
  }
  const refresh = () => updateAccess(addressBook?.permission())
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once, on mount
  useEffect(() => void refresh(), [])
  // The player may have changed the permission in the system's settings.
  useOnForeground(() => void refresh())

  return {
    access,
    request: () => updateAccess(addressBook?.askPermission()),
    // Ignore errors: if the system's settings don't open, the player can press again.
    openSettings: () => void openAppSettings?.().catch(() => undefined),
  }
}

import type { AddressBook, AddressBookContact, ContactsPermission } from './contacts'
import { readDeviceScript } from './scriptedDevice'

export type { AddressBook, AddressBookContact, ContactsPermission }

type Script = {
  permission: ContactsPermission
  /** The player's answer when the system asks for the permission. */
  answer?: ContactsPermission
  contacts?: Partial<AddressBookContact>[]
}

/**
 * Browsers give pages no access to contacts. Tests and demonstrations can mock a phone's contacts with this
 * data.
 */
const script = readDeviceScript<Script>('contacts')

let answer: ContactsPermission | undefined

export const addressBook: AddressBook | undefined = script && {
  permission: async () => answer ?? script.permission,
  askPermission: async () => {
    if (script.permission === 'denied') answer = script.answer
    return answer ?? script.permission
  },
  read: async () =>
    (script.contacts ?? []).map(({ phones = [], emails = [] }) => ({ phones, emails })),
}

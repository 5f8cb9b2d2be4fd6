import type { AddressBook, AddressBookContact, ContactsPermission } from './contacts'
import { scripted } from './scriptedDevice'

export type { AddressBook, AddressBookContact, ContactsPermission }

type Script = {
  permission: ContactsPermission
  /** What the player answers to the system's question. */
  answer?: ContactsPermission
  contacts?: Partial<AddressBookContact>[]
}

/** Browsers show no page their address book. Scripted, one plays a phone's. */
const script = scripted<Script>('contacts')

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

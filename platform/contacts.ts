import {
  Contact,
  ContactField,
  type ContactsPermissionResponse,
  getPermissionsAsync,
  requestPermissionsAsync,
} from 'expo-contacts'

/**
 * "limited": the app can only read the contacts that the player has selected. "denied": the system would
 * still ask the player. "blocked": it won't ask again.
 */
export type ContactsPermission = 'granted' | 'limited' | 'denied' | 'blocked'

export type AddressBookContact = { phones: string[]; emails: string[] }

export type AddressBook = {
  permission: () => Promise<ContactsPermission>
  askPermission: () => Promise<ContactsPermission>
  /** Returns the phone numbers and e-mail addresses of all contacts. */
  read: () => Promise<AddressBookContact[]>
}

/**
 * The phone's contacts. Undefined in browsers, unless a test or demonstration mocks them (see
 * `scriptedDevice.ts`).
 */
export const addressBook: AddressBook | undefined = {
  permission: async () => permissionFrom(await getPermissionsAsync()),
  askPermission: async () => permissionFrom(await requestPermissionsAsync()),

  async read() {
    const contacts = await Contact.getAllDetails([ContactField.PHONES, ContactField.EMAILS])
    return contacts.map(({ phones = [], emails = [] }) => ({
      phones: phones.flatMap(({ number }) => number || []),
      emails: emails.flatMap(({ address }) => address || []),
    }))
  },
}

function permissionFrom(response: ContactsPermissionResponse): ContactsPermission {
  if (response.granted) return response.accessPrivileges === 'limited' ? 'limited' : 'granted'
  return response.canAskAgain ? 'denied' : 'blocked'
}

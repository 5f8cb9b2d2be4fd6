import {
  Contact,
  ContactField,
  type ContactsPermissionResponse,
  getPermissionsAsync,
  requestPermissionsAsync,
} from 'expo-contacts'

/**
 * "limited" lets the app read only the contacts that the player chose; "denied" while the system
 * would still ask, "blocked" once it never will again.
 */
export type ContactsPermission = 'granted' | 'limited' | 'denied' | 'blocked'

export type AddressBookContact = { phones: string[]; emails: string[] }

export type AddressBook = {
  permission: () => Promise<ContactsPermission>
  askPermission: () => Promise<ContactsPermission>
  /** Every contact, with numbers and addresses alone. */
  read: () => Promise<AddressBookContact[]>
}

/** The phone's contacts. Absent where there are none to read. */
export const addressBook: AddressBook | undefined = {
  permission: async () => told(await getPermissionsAsync()),
  askPermission: async () => told(await requestPermissionsAsync()),

  async read() {
    const contacts = await Contact.getAllDetails([ContactField.PHONES, ContactField.EMAILS])
    return contacts.map(({ phones = [], emails = [] }) => ({
      phones: phones.flatMap(({ number }) => number || []),
      emails: emails.flatMap(({ address }) => address || []),
    }))
  },
}

function told(answer: ContactsPermissionResponse): ContactsPermission {
  if (answer.granted) return answer.accessPrivileges === 'limited' ? 'limited' : 'granted'
  return answer.canAskAgain ? 'denied' : 'blocked'
}

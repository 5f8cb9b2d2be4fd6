import type { AddressBookContact } from '@quorvex/platform/contacts'
import { sha256 } from '@quorvex/platform/sha256'

/** The hashes of phone numbers and e-mail addresses. Only these are sent to the service, not the contacts. */
type HashedContacts = {
  phones: string[]
  emails: string[]
  /** The number of contacts read, including those without a phone number or e-mail address. */
  considered: number
}

const MIN_PHONE_DIGITS = 10

/** Returns only the digits, with the country code 1 if there is none. Undefined for text that is too short. */
export function normalizePhone(text = ''): string | undefined {
  const digits = text.replace(/\D/g, '')
  if (digits.length < MIN_PHONE_DIGITS) return undefined
  return digits.length === MIN_PHONE_DIGITS ? `1${digits}` : digits
}

export function normalizeEmail(text = ''): string | undefined {
  const address = text.trim().toLowerCase()
  return address.includes('@') ? address : undefined
}

/** Hashes each number and address once, even if two contacts share it or it's written in two ways. */
export async function hashContacts(contacts: AddressBookContact[]): Promise<HashedContacts> {
  const phones = new Set(
    contacts.flatMap(({ phones }) => phones.flatMap(validValue(normalizePhone))),
  )
  const emails = new Set(
    contacts.flatMap(({ emails }) => emails.flatMap(validValue(normalizeEmail))),
  )
  const [phoneDigests, emailDigests] = await Promise.all([digestAll(phones), digestAll(emails)])
  return { phones: phoneDigests, emails: emailDigests, considered: contacts.length }
}

function validValue(normalize: (text: string) => string | undefined) {
  return (text: string) => normalize(text) ?? []
}

function digestAll(texts: Set<string>): Promise<string[]> {
  return Promise.all([...texts].map(sha256))
}

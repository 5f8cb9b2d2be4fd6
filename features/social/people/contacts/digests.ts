import type { AddressBookContact } from '@quorvex/platform/contacts'
import { sha256 } from '@quorvex/platform/sha256'

/** What leaves the device of an address book: digests, from which nobody reads a number. */
type HashedContacts = {
  phones: string[]
  emails: string[]
  /** How many contacts were read, those without a number or address among them. */
  considered: number
}

const SHORTEST_NUMBER = 10

/** Digits alone, with the country's 1 before a number that was written without it. */
export function normalizePhone(text = ''): string | undefined {
  const digits = text.replace(/\D/g, '')
  if (digits.length < SHORTEST_NUMBER) return undefined
  return digits.length === SHORTEST_NUMBER ? `1${digits}` : digits
}

export function normalizeEmail(text = ''): string | undefined {
  const address = text.trim().toLowerCase()
  return address.includes('@') ? address : undefined
}

/** A number that two contacts share, or that is written in two ways, counts once. */
export async function hashContacts(contacts: AddressBookContact[]): Promise<HashedContacts> {
  const phones = new Set(contacts.flatMap(({ phones }) => phones.flatMap(known(normalizePhone))))
  const emails = new Set(contacts.flatMap(({ emails }) => emails.flatMap(known(normalizeEmail))))
  const [phoneDigests, emailDigests] = await Promise.all([digestAll(phones), digestAll(emails)])
  return { phones: phoneDigests, emails: emailDigests, considered: contacts.length }
}

function known(normalize: (text: string) => string | undefined) {
  return (text: string) => normalize(text) ?? []
}

function digestAll(texts: Set<string>): Promise<string[]> {
  return Promise.all([...texts].map(sha256))
}

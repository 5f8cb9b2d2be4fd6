/*
 * Hashes passwords with scrypt and checks guesses by deriving a hash again with the stored salt.
 * Salt and hash are kept as hex, so both must be decoded before use.
 */
import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto'
import { Refusal } from '@quorvex/service/world'

export type PasswordHash = { salt: string; hash: string }

const HASH_BYTES = 32
const SHORTEST = 8

/** Stands in where an account has no password: a guess takes as long as for one that has. */
const NOBODYS: PasswordHash = { salt: '00', hash: '00'.repeat(HASH_BYTES) }

export async function hashPassword(password: string): Promise<PasswordHash> {
  if (password.length < SHORTEST) {
    throw new Refusal(422, `Use at least ${SHORTEST} characters.`)
  }
  const salt = randomBytes(16)
  return { salt: salt.toString('hex'), hash: (await derive(password, salt)).toString('hex') }
}

export async function passwordFits(password: string, stored: PasswordHash | null) {
  const { salt, hash } = stored ?? NOBODYS
  const derived = await derive(password, Buffer.from(salt, 'hex'))
  // `timingSafeEqual` throws if the lengths differ, so changing `HASH_BYTES` would break checks
  // against hashes already stored. The null test comes last, after the slow derivation has run.
  return timingSafeEqual(derived, Buffer.from(hash, 'hex')) && stored !== null
}

function derive(password: string, salt: Buffer): Promise<Buffer> {
  return new Promise((resolve, reject) => {
    scrypt(password, salt, HASH_BYTES, (error, key) => (error ? reject(error) : resolve(key)))
  })
}

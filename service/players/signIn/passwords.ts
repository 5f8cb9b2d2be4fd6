import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto'
import { Refusal } from '@quorvex/service/world'

/** A password or a PIN, salted and hashed. */
export type SecretHash = { salt: string; hash: string }

const HASH_BYTES = 32

/**
 * Cheap to compute, because the hashes are only kept in memory. A stored list could be
 * stolen, and would need slower ones.
 */
const COST = { N: 1_024 }

const MIN_LENGTH = 8

/**
 * Used when an account has no password or doesn't exist. The check then takes as long as for any other
 * account, so that the time reveals nothing.
 */
const DUMMY_HASH: SecretHash = { salt: '00', hash: '00'.repeat(HASH_BYTES) }

export async function hashPassword(password: string): Promise<SecretHash> {
  if (password.length < MIN_LENGTH) {
    throw new Refusal(422, `A password has ${MIN_LENGTH} characters or more.`)
  }
  return hashSecret(password)
}

export async function hashSecret(secret: string): Promise<SecretHash> {
  const salt = randomBytes(16)
  return { salt: salt.toString('hex'), hash: (await derive(secret, salt)).toString('hex') }
}

export async function verifySecret(secret: string, stored: SecretHash | null) {
  const { salt, hash } = stored ?? DUMMY_HASH
  const derived = await derive(secret, Buffer.from(salt, 'hex'))
  return timingSafeEqual(derived, Buffer.from(hash, 'hex')) && stored !== null
}

function derive(secret: string, salt: Buffer): Promise<Buffer> {
  return new Promise((resolve, reject) => {
    scrypt(secret, salt, HASH_BYTES, COST, (error, key) => (error ? reject(error) : resolve(key)))
  })
}

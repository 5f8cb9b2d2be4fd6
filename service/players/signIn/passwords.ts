import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto'
import { Refusal } from '@quorvex/service/world'

/** A password or a PIN, salted and hashed. */
export type SecretHash = { salt: string; hash: string }

const HASH_BYTES = 32

/** The hashes never leave this process, so they need not cost what a stolen list of them would call for. */
const COST = { N: 1_024 }

const SHORTEST = 8

/** Stands in where an account has no password: a guess takes as long as for one that has. */
const NOBODYS: SecretHash = { salt: '00', hash: '00'.repeat(HASH_BYTES) }

export async function hashPassword(password: string): Promise<SecretHash> {
  if (password.length < SHORTEST) {
    throw new Refusal(422, `A password has ${SHORTEST} characters or more.`)
  }
  return hashSecret(password)
}

export async function hashSecret(secret: string): Promise<SecretHash> {
  const salt = randomBytes(16)
  return { salt: salt.toString('hex'), hash: (await derive(secret, salt)).toString('hex') }
}

export async function secretFits(secret: string, stored: SecretHash | null) {
  const { salt, hash } = stored ?? NOBODYS
  const derived = await derive(secret, Buffer.from(salt, 'hex'))
  return timingSafeEqual(derived, Buffer.from(hash, 'hex')) && stored !== null
}

function derive(secret: string, salt: Buffer): Promise<Buffer> {
  return new Promise((resolve, reject) => {
    scrypt(secret, salt, HASH_BYTES, COST, (error, key) => (error ? reject(error) : resolve(key)))
  })
}

import { type TextStore, visitMemory } from './visitMemory'

const DATABASE = 'quorvex-secure'
const ENTRIES = 'entries'
const KEYS = 'keys'
const CIPHER = 'AES-GCM'

type Sealed = { iv: Uint8Array<ArrayBuffer>; text: ArrayBuffer }

let opening: Promise<IDBDatabase> | undefined
let unlocking: Promise<CryptoKey> | undefined
let choosing: Promise<TextStore> | undefined

/**
 * Encrypted storage for secrets, such as the session's tokens. IndexedDB contains only encrypted texts, and the
 * app's pages can use the key, but not read it.
 */
export const secureStore: TextStore = {
  get: name => use(store => store.get(name)),
  set: (name, value) => use(store => store.set(name, value)),
  remove: name => use(store => store.remove(name)),
}

async function use<Result>(run: (store: TextStore) => Promise<Result>): Promise<Result> {
  const store = await usableStore()
  try {
    return await run(store)
  } catch (failure) {
    // The browser has closed the database.
    if (!(failure instanceof DOMException && failure.name === 'InvalidStateError')) throw failure
    openAnew()
    return run(store)
  }
}

/**
 * Chooses the encrypted store, or the memory if the browser blocks the database or can't store the key.
 * Secrets then last until the page is closed.
 */
function usableStore(): Promise<TextStore> {
  choosing ??= cipherKey().then(() => sealedStore, visitMemory)
  return choosing
}

const sealedStore: TextStore = {
  async get(name) {
    const sealed = await inStore<Sealed | undefined>(ENTRIES, 'readonly', store => store.get(name))
    if (!sealed) return null
    const key = await cipherKey()
    const text = await crypto.subtle.decrypt({ name: CIPHER, iv: sealed.iv }, key, sealed.text)
    return new TextDecoder().decode(text)
  },
  async set(name, value) {
    const key = await cipherKey()
    const iv = crypto.getRandomValues(new Uint8Array(12))
    const text = await crypto.subtle.encrypt(
      { name: CIPHER, iv },
      key,
      new TextEncoder().encode(value),
    )
    await inStore(ENTRIES, 'readwrite', store => store.put({ iv, text } satisfies Sealed, name))
  },
  async remove(name) {
    await inStore(ENTRIES, 'readwrite', store => store.delete(name))
  },
}

function cipherKey(): Promise<CryptoKey> {
  unlocking ??= findOrMakeKey().catch(failure => {
    // Don't cache a failure: the next access may succeed.
    unlocking = undefined
    throw failure
  })
  return unlocking
}

async function findOrMakeKey(): Promise<CryptoKey> {
  const made = await crypto.subtle.generateKey({ name: CIPHER, length: 256 }, false, [
    'encrypt',
    'decrypt',
  ])
  // `add` fails if there is a key already, so that two tabs that start together use the same one.
  await inStore(KEYS, 'readwrite', store => store.add(made, 'tokens')).catch(() => undefined)
  const kept = await inStore<unknown>(KEYS, 'readonly', store => store.get('tokens'))
  // Some browsers on phones can't store a key.
  if (!(kept instanceof CryptoKey)) throw new Error('The browser keeps no key.')
  return kept
}

function database(): Promise<IDBDatabase> {
  opening ??= new Promise<IDBDatabase>((resolve, reject) => {
    const request = indexedDB.open(DATABASE, 1)
    request.onupgradeneeded = () => {
      request.result.createObjectStore(ENTRIES)
      request.result.createObjectStore(KEYS)
    }
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => {
      openAnew()
      reject(request.error)
    }
  })
  return opening
}

/**
 * Makes the next access open the database and read the key again. Browsers may close the database of a tab in
 * the background, or delete it together with the key.
 */
function openAnew() {
  opening = undefined
  unlocking = undefined
}

async function inStore<Result>(
  name: string,
  mode: IDBTransactionMode,
  run: (store: IDBObjectStore) => IDBRequest,
): Promise<Result> {
  const transaction = (await database()).transaction(name, mode)
  return new Promise((resolve, reject) => {
    const request = run(transaction.objectStore(name))
    transaction.oncomplete = () => resolve(request.result as Result)
    transaction.onerror = () => reject(transaction.error)
    transaction.onabort = () => reject(transaction.error)
  })
}

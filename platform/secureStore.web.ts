import { createMemoryStore, type TextStore } from './memoryStore'

const DATABASE = 'quorvex-secure'
const ENTRIES = 'entries'
const KEYS = 'keys'
const CIPHER = 'AES-GCM'

type EncryptedText = { iv: Uint8Array<ArrayBuffer>; text: ArrayBuffer }

let databasePromise: Promise<IDBDatabase> | undefined
let keyPromise: Promise<CryptoKey> | undefined
let storePromise: Promise<TextStore> | undefined

/**
 * Encrypted storage for secrets, such as the session's tokens. IndexedDB contains only encrypted texts, and the
 * app's pages can use the key, but not read it.
 */
export const secureStore: TextStore = {
  get: name => withStore(store => store.get(name)),
  set: (name, value) => withStore(store => store.set(name, value)),
  remove: name => withStore(store => store.remove(name)),
}

async function withStore<Result>(run: (store: TextStore) => Promise<Result>): Promise<Result> {
  const store = await chooseStore()
  try {
    return await run(store)
  } catch (failure) {
    // The browser has closed the database.
    if (!(failure instanceof DOMException && failure.name === 'InvalidStateError')) throw failure
    resetConnection()
    return run(store)
  }
}

/**
 * Chooses the encrypted store, or the memory if the browser blocks the database or can't store the key.
 * Secrets then last until the page is closed.
 */
function chooseStore(): Promise<TextStore> {
  storePromise ??= cipherKey().then(() => encryptedStore, createMemoryStore)
  return storePromise
}

const encryptedStore: TextStore = {
  async get(name) {
    const encrypted = await runTransaction<EncryptedText | undefined>(ENTRIES, 'readonly', store =>
      store.get(name),
    )
    if (!encrypted) return null
    const key = await cipherKey()
    const text = await crypto.subtle.decrypt(
      { name: CIPHER, iv: encrypted.iv },
      key,
      encrypted.text,
    )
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
    await runTransaction(ENTRIES, 'readwrite', store =>
      store.put({ iv, text } satisfies EncryptedText, name),
    )
  },
  async remove(name) {
    await runTransaction(ENTRIES, 'readwrite', store => store.delete(name))
  },
}

function cipherKey(): Promise<CryptoKey> {
  keyPromise ??= findOrMakeKey().catch(failure => {
    // Don't cache a failure: the next access may succeed.
    keyPromise = undefined
    throw failure
  })
  return keyPromise
}

async function findOrMakeKey(): Promise<CryptoKey> {
  const newKey = await crypto.subtle.generateKey({ name: CIPHER, length: 256 }, false, [
    'encrypt',
    'decrypt',
  ])
  // `add` fails if there is a key already, so that two tabs that start together use the same one.
  await runTransaction(KEYS, 'readwrite', store => store.add(newKey, 'tokens')).catch(
    () => undefined,
  )
  const storedKey = await runTransaction<unknown>(KEYS, 'readonly', store => store.get('tokens'))
  // Some browsers on phones can't store a key.
  if (!(storedKey instanceof CryptoKey)) throw new Error('The browser keeps no key.')
  return storedKey
}

function database(): Promise<IDBDatabase> {
  databasePromise ??= new Promise<IDBDatabase>((resolve, reject) => {
    const request = indexedDB.open(DATABASE, 1)
    request.onupgradeneeded = () => {
      request.result.createObjectStore(ENTRIES)
      request.result.createObjectStore(KEYS)
    }
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => {
      resetConnection()
      reject(request.error)
    }
  })
  return databasePromise
}

/**
 * Makes the next access open the database and read the key again. Browsers may close the database of a tab in
 * the background, or delete it together with the key.
 */
function resetConnection() {
  databasePromise = undefined
  keyPromise = undefined
}

async function runTransaction<Result>(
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

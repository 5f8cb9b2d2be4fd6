import { CryptoDigestAlgorithm, digestStringAsync } from 'expo-crypto'

/** The text's digest in hexadecimal digits. */
export function sha256(text: string): Promise<string> {
  return digestStringAsync(CryptoDigestAlgorithm.SHA256, text)
}

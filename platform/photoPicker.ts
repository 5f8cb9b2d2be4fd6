import { Directory, Paths } from 'expo-file-system'
import { getPendingResultAsync, launchImageLibraryAsync } from 'expo-image-picker'
import { storage } from './storage'

export type Photo = {
  mimeType?: string
  base64?: string | null
  /**
   * A data URL that shows the photo after its upload, so that the browser doesn't load it from the image host
   * and cache it on disk.
   */
  preview?: string
}

/**
 * Reads the selected photo. In browsers, this takes a moment, and fails if the file isn't an image that they
 * support.
 */
export type PhotoReader = () => Promise<Photo>

export type PickOptions = {
  /** What the photo is for. `waitingPhoto` needs it to find the photo if the app was closed meanwhile. */
  purpose: string
  /** Lets the player crop the photo to this aspect ratio (width, height). */
  cropTo?: [number, number]
}

/** Storage key for the purpose of the latest request. */
const PURPOSE_KEY = 'photo_purpose'

/** Lets the player select one photo. Returns undefined if they cancel. */
export async function pickPhoto({
  purpose,
  cropTo,
}: PickOptions): Promise<PhotoReader | undefined> {
  // Ignore storage errors: the purpose is only needed if the app gets closed.
  storage.set(PURPOSE_KEY, purpose).catch(() => undefined)
  const { assets } = await launchImageLibraryAsync({
    mediaTypes: ['images'],
    base64: true,
    quality: 0.8,
    allowsEditing: cropTo !== undefined,
    aspect: cropTo,
  })
  return readerFor(assets)
}

/**
 * Returns the photo that the player selected for this purpose, if Android has closed the app meanwhile to
 * free memory.
 */
export async function waitingPhoto(purpose: string): Promise<PhotoReader | undefined> {
  if ((await storage.get(PURPOSE_KEY)) !== purpose) return undefined
  const pending = await getPendingResultAsync()
  return pending && 'assets' in pending ? readerFor(pending.assets) : undefined
}

function readerFor(photos: Photo[] | null): PhotoReader | undefined {
  const photo = photos?.[0]
  if (!photo) return undefined
  try {
    // Delete the picker's copies of the photo. They contain its location and time, which a later owner of the
    // phone could read. Delete the folder by its name, because the photo's path might lead to the player's
    // own photos.
    new Directory(Paths.cache, 'ImagePicker').delete()
  } catch {
    // The photo can be sent even if the copies can't be deleted.
  }
  return async () => photo
}

import { Directory, Paths } from 'expo-file-system'
import { getPendingResultAsync, launchImageLibraryAsync } from 'expo-image-picker'
import { storage } from './storage'

export type Photo = {
  mimeType?: string
  base64?: string | null
  /** Shows it without its host: what comes from there, browsers leave on the disk. */
  preview?: string
}

/** Reads what the player has chosen. That takes browsers a moment, and fails for what is no picture to them. */
export type ChosenPhoto = () => Promise<Photo>

export type PickOptions = {
  /** What the picture is for: it may have to be called for under this name. */
  purpose: string
  /** Offers a crop frame of this shape: width to height. */
  cropTo?: [number, number]
}

/** Holds the purpose of the latest picture that was asked for. */
const PURPOSE_KEY = 'photo_purpose'

/** Lets the player choose one picture. Nothing when they change their mind. */
export async function pickPhoto({
  purpose,
  cropTo,
}: PickOptions): Promise<ChosenPhoto | undefined> {
  // Unkept, it harms nobody whose app stays open.
  storage.set(PURPOSE_KEY, purpose).catch(() => undefined)
  const { assets } = await launchImageLibraryAsync({
    mediaTypes: ['images'],
    base64: true,
    quality: 0.8,
    allowsEditing: cropTo !== undefined,
    aspect: cropTo,
  })
  return chosen(assets)
}

/** Android may close the app while the player chooses: the picture waits for whoever asked for it. */
export async function waitingPhoto(purpose: string): Promise<ChosenPhoto | undefined> {
  if ((await storage.get(PURPOSE_KEY)) !== purpose) return undefined
  const waiting = await getPendingResultAsync()
  return waiting && 'assets' in waiting ? chosen(waiting.assets) : undefined
}

function chosen(photos: Photo[] | null): ChosenPhoto | undefined {
  const photo = photos?.[0]
  if (!photo) return undefined
  try {
    // Where the picker keeps its copies, with the place and the time, for whoever has the phone next. Named, and not
    // taken from the photo's own address: that one might lie among all the player's photos.
    new Directory(Paths.cache, 'ImagePicker').delete()
  } catch {
    // What can't be deleted can still be sent.
  }
  return async () => photo
}

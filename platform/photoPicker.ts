import { launchImageLibraryAsync } from 'expo-image-picker'

export type Photo = { mimeType?: string; base64?: string | null }

type PickOptions = {
  /** Offers a crop frame of this shape: width to height. */
  cropTo?: [number, number]
}

/** Lets the player choose one picture. Nothing when they change their mind. */
export async function pickPhoto({ cropTo }: PickOptions): Promise<Photo | undefined> {
  const { assets } = await launchImageLibraryAsync({
    mediaTypes: ['images'],
    base64: true,
    quality: 0.8,
    allowsEditing: cropTo !== undefined,
    aspect: cropTo,
  })
  return assets?.[0]
}

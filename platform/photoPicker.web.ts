import { launchImageLibraryAsync } from 'expo-image-picker'
import type { Photo, PhotoReader, PickOptions } from './photoPicker'

/** In pixels. Screenshots stay legible, and a camera's photo shrinks to a tenth of its file size. */
const MAX_SIDE_PX = 2000

/**
 * Lets the player select one photo. Re-encodes it to remove its metadata, such as the location and time.
 * Phones do that by themselves.
 */
export async function pickPhoto({ cropTo }: PickOptions): Promise<PhotoReader | undefined> {
  const { assets } = await launchImageLibraryAsync({ mediaTypes: ['images'] })
  const file = assets?.[0]?.file
  return file && (() => reencode(file, cropTo))
}

/** Only Android may close the app while the player selects a photo. */
export const waitingPhoto = async (): Promise<PhotoReader | undefined> => undefined

async function reencode(file: File, cropTo: PickOptions['cropTo']): Promise<Photo> {
  // This also rotates the photo upright.
  const picture = await createImageBitmap(file)
  // Browsers have no crop dialog, so keep the middle of the photo.
  const [ratioWidth, ratioHeight] = cropTo ?? [picture.width, picture.height]
  const unit = Math.min(picture.width / ratioWidth, picture.height / ratioHeight)
  const [width, height] = [ratioWidth * unit, ratioHeight * unit]
  const [left, top] = [(picture.width - width) / 2, (picture.height - height) / 2]

  const scale = Math.min(1, MAX_SIDE_PX / Math.max(width, height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.max(1, Math.round(width * scale))
  canvas.height = Math.max(1, Math.round(height * scale))
  const context = canvas.getContext('2d')
  if (!context) throw new Error('This browser draws no pictures')
  context.imageSmoothingQuality = 'high'
  context.drawImage(picture, left, top, width, height, 0, 0, canvas.width, canvas.height)
  picture.close()
  const mimeType = hasTransparency(context) ? 'image/png' : 'image/jpeg'
  const preview = canvas.toDataURL(mimeType, 0.8)
  return { mimeType, base64: preview.split(',')[1], preview }
}

/** Whether any pixel is transparent. Each pixel is one number, with its alpha value in the highest byte. */
function hasTransparency(context: CanvasRenderingContext2D): boolean {
  const { data } = context.getImageData(0, 0, context.canvas.width, context.canvas.height)
  return new Uint32Array(data.buffer).some(pixel => pixel < 0xff_00_00_00)
}

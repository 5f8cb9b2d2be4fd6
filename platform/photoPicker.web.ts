import { launchImageLibraryAsync } from 'expo-image-picker'
import type { ChosenPhoto, Photo, PickOptions } from './photoPicker'

/** In pixels: a screenshot can still be read, and a camera's photo weighs a tenth. */
const LONGEST_SIDE = 2000

/**
 * Lets the player choose one picture. It is drawn anew, as phones do by themselves: the file also tells where a photo
 * was taken, when and with what.
 */
export async function pickPhoto({ cropTo }: PickOptions): Promise<ChosenPhoto | undefined> {
  const { assets } = await launchImageLibraryAsync({ mediaTypes: ['images'] })
  const file = assets?.[0]?.file
  return file && (() => drawnAnew(file, cropTo))
}

/** A browser keeps the page while the player chooses. */
export const waitingPhoto = async (): Promise<ChosenPhoto | undefined> => undefined

async function drawnAnew(file: File, cropTo: PickOptions['cropTo']): Promise<Photo> {
  // Upright, however the camera was held.
  const picture = await createImageBitmap(file)
  // Browsers have no frame for the player to move: the middle stays.
  const [across, down] = cropTo ?? [picture.width, picture.height]
  const unit = Math.min(picture.width / across, picture.height / down)
  const [width, height] = [across * unit, down * unit]
  const [left, top] = [(picture.width - width) / 2, (picture.height - height) / 2]

  const scale = Math.min(1, LONGEST_SIDE / Math.max(width, height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.max(1, Math.round(width * scale))
  canvas.height = Math.max(1, Math.round(height * scale))
  const context = canvas.getContext('2d')
  if (!context) throw new Error('This browser draws no pictures')
  context.imageSmoothingQuality = 'high'
  context.drawImage(picture, left, top, width, height, 0, 0, canvas.width, canvas.height)
  picture.close()
  const mimeType = isSeeThrough(context) ? 'image/png' : 'image/jpeg'
  const preview = canvas.toDataURL(mimeType, 0.8)
  return { mimeType, base64: preview.split(',')[1], preview }
}

/** A point is one number, with how solid it is in front. */
function isSeeThrough(context: CanvasRenderingContext2D): boolean {
  const { data } = context.getImageData(0, 0, context.canvas.width, context.canvas.height)
  return new Uint32Array(data.buffer).some(point => point < 0xff_00_00_00)
}

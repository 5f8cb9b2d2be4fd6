import type { Photo } from '@quorvex/platform/photoPicker'
import { IMAGE_ACCOUNT, IMAGE_HOST, IMAGE_PRESET } from '@quorvex/settings'

/** The image host's answer, with the picture's address under a name of its own. */
export type UploadedImage = {
  url: string
  public_id: string
  width: number
  height: number
  bytes: number
}

/** A large photo takes its time on a slow line, but a line can also die without a word. */
const LONGEST_STANDSTILL_MS = 60_000

/** Sends a picture straight to the image host, which learns nothing of the player's session. */
export async function uploadImage(photo: Photo, prefix: string): Promise<UploadedImage> {
  if (!photo.mimeType || !photo.base64) throw new Error('The picture has no data')
  const form = new FormData()
  form.append('file', `data:${photo.mimeType};base64,${photo.base64}`)
  form.append('cloud_name', IMAGE_ACCOUNT)
  form.append('upload_preset', IMAGE_PRESET)
  form.append('public_id', `${prefix}_${(Math.random() * 1_000_000).toFixed(7)}`)

  const { status, responseText } = await send(form)
  const stored = status >= 200 && status < 300 ? JSON.parse(responseText) : undefined
  if (!stored?.secure_url) throw new Error('The image host did not take the picture')
  return { ...stored, url: stored.secure_url }
}

/** Goes on for as long as anything moves, which `fetch` doesn't tell. */
function send(form: FormData): Promise<XMLHttpRequest> {
  return new Promise(resolve => {
    const request = new XMLHttpRequest()
    let standstill: ReturnType<typeof setTimeout>
    const goOn = () => {
      clearTimeout(standstill)
      standstill = setTimeout(() => request.abort(), LONGEST_STANDSTILL_MS)
    }
    request.upload.onprogress = goOn
    request.onloadend = () => {
      clearTimeout(standstill)
      resolve(request)
    }
    request.open('POST', `${IMAGE_HOST}/v1_1/${IMAGE_ACCOUNT}/image/upload`)
    // A phone would send the player's cookies along.
    request.withCredentials = false
    request.send(form)
    goOn()
  })
}

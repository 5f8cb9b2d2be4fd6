import type { Photo } from '@quorvex/platform/photoPicker'
import { IMAGE_ACCOUNT, IMAGE_HOST, IMAGE_PRESET } from '@quorvex/settings'

/** The image host's response, and the image's URL as `url`. */
export type UploadedImage = {
  url: string
  public_id: string
  width: number
  height: number
  bytes: number
}

/**
 * An upload without progress is aborted after this time. Large photos may take minutes on a slow network, but
 * a broken connection may never report an error.
 */
const MAX_STALL_MS = 60_000

/** Uploads an image directly to the image host, without the player's session. */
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

/**
 * Sends the form, and doesn't time out while the upload makes progress. Uses `XMLHttpRequest`, because
 * `fetch` doesn't report progress.
 */
function send(form: FormData): Promise<XMLHttpRequest> {
  return new Promise(resolve => {
    const request = new XMLHttpRequest()
    let stallTimer: ReturnType<typeof setTimeout>
    const restartTimer = () => {
      clearTimeout(stallTimer)
      stallTimer = setTimeout(() => request.abort(), MAX_STALL_MS)
    }
    request.upload.onprogress = restartTimer
    request.onloadend = () => {
      clearTimeout(stallTimer)
      resolve(request)
    }
    request.open('POST', `${IMAGE_HOST}/v1_1/${IMAGE_ACCOUNT}/image/upload`)
    // By default, phones would send the player's cookies, too.
    request.withCredentials = false
    request.send(form)
    restartTimer()
  })
}

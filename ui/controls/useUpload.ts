import type { Photo } from '@quorvex/platform/photoPicker'
import { useRef, useState } from 'react'
import { type UploadedImage, uploadImage } from './uploadImage'

export type Upload = ReturnType<typeof useUpload>

/**
 * A picture on its way to the image host. It belongs to the form that is sent with it: the tile may be gone before
 * the picture has come.
 */
export function useUpload() {
  const [state, setState] = useState<'idle' | 'uploading' | 'failed'>('idle')
  const underWay = useRef<Photo>(undefined)
  const [latest, setLatest] = useState<{ url: string; preview?: string }>()
  return {
    isUploading: state === 'uploading',
    problem:
      state === 'failed'
        ? 'That image didn’t upload. You can try again, or carry on without one.'
        : undefined,
    /** Whatever is on its way isn't handed on any more. */
    forget: () => {
      underWay.current = undefined
      setState('idle')
    },
    /** Where to show a picture from. */
    sourceOf: ({ url }: UploadedImage) => (latest?.url === url && latest.preview) || url,
    /** Takes what the player chooses, if anything, and hands it on once it is stored under a name that begins so. */
    store: async (
      choosing: Promise<Photo | undefined>,
      publicId: string,
      onStored: (image: UploadedImage) => void,
    ) => {
      let photo: Photo | undefined
      try {
        photo = await choosing
        if (!photo) return
        underWay.current = photo
        setState('uploading')
        const image = await uploadImage(photo, publicId)
        if (underWay.current !== photo) return
        setLatest({ url: image.url, preview: photo.preview })
        onStored(image)
        setState('idle')
      } catch {
        // Whatever went wrong, the player can try again or go on without a picture.
        if (!photo || underWay.current === photo) setState('failed')
      }
    },
  }
}

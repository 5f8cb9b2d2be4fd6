import type { ChosenPhoto } from '@quorvex/platform/photoPicker'
import { useRef, useState } from 'react'
import { type UploadedImage, uploadImage } from './uploadImage'

export type Upload = ReturnType<typeof useUpload>

const PROBLEMS = {
  unreadable:
    'That image can’t be read here. You can choose another, such as a JPEG or PNG, or carry on without one.',
  notStored: 'That image didn’t upload. You can try again, or carry on without one.',
}

/**
 * Uploads images to the image host. Call it in the form that sends the image, because the `ImageUploader` may
 * unmount before the upload ends.
 */
export function useUpload() {
  const [state, setState] = useState<'idle' | 'uploading' | keyof typeof PROBLEMS>('idle')
  const underWay = useRef<ChosenPhoto>(undefined)
  const [latest, setLatest] = useState<{ url: string; preview?: string }>()
  return {
    isUploading: state === 'uploading',
    problem: state === 'idle' || state === 'uploading' ? undefined : PROBLEMS[state],
    /** Ignores the result of the upload in progress. */
    forget: () => {
      underWay.current = undefined
      setState('idle')
    },
    /** Returns the local preview of an image that was just uploaded, or the image's URL. */
    sourceOf: ({ url }: UploadedImage) => (latest?.url === url && latest.preview) || url,
    /**
     * Waits until the player has selected a photo, uploads it, and passes the result to `onStored`.
     * `publicId` is the prefix of the image's name at the host.
     */
    store: async (
      choosing: Promise<ChosenPhoto | undefined>,
      publicId: string,
      onStored: (image: UploadedImage) => void,
    ) => {
      let chosen: ChosenPhoto | undefined
      let problem: keyof typeof PROBLEMS = 'unreadable'
      try {
        chosen = await choosing
        if (!chosen) return
        underWay.current = chosen
        setState('uploading')
        const photo = await chosen()
        if (underWay.current !== chosen) return
        problem = 'notStored'
        const image = await uploadImage(photo, publicId)
        if (underWay.current !== chosen) return
        setLatest({ url: image.url, preview: photo.preview })
        onStored(image)
        setState('idle')
      } catch {
        // Whatever went wrong, the player can try again or continue without an image.
        if (!chosen || underWay.current === chosen) setState(problem)
      }
    },
  }
}

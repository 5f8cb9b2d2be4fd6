import type { PhotoReader } from '@quorvex/platform/photoPicker'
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
  const currentPhoto = useRef<PhotoReader>(undefined)
  const [latest, setLatest] = useState<{ url: string; preview?: string }>()
  return {
    isUploading: state === 'uploading',
    problem: state === 'idle' || state === 'uploading' ? undefined : PROBLEMS[state],
    /** Ignores the result of the upload in progress. */
    cancel: () => {
      currentPhoto.current = undefined
      setState('idle')
    },
    /** Returns the local preview of an image that was just uploaded, or the image's URL. */
    sourceOf: ({ url }: UploadedImage) => (latest?.url === url && latest.preview) || url,
    /**
     * Waits until the player has selected a photo, uploads it, and passes the result to `onStored`.
     * `publicId` is the prefix of the image's name at the host.
     */
    uploadPhoto: async (
      selection: Promise<PhotoReader | undefined>,
      publicId: string,
      onStored: (image: UploadedImage) => void,
    ) => {
      let readPhoto: PhotoReader | undefined
      let problem: keyof typeof PROBLEMS = 'unreadable'
      try {
        readPhoto = await selection
        if (!readPhoto) return
        currentPhoto.current = readPhoto
        setState('uploading')
        const photo = await readPhoto()
        if (currentPhoto.current !== readPhoto) return
        problem = 'notStored'
        const image = await uploadImage(photo, publicId)
        if (currentPhoto.current !== readPhoto) return
        setLatest({ url: image.url, preview: photo.preview })
        onStored(image)
        setState('idle')
      } catch {
        // Whatever went wrong, the player can try again or continue without an image.
        if (!readPhoto || currentPhoto.current === readPhoto) setState(problem)
      }
    },
  }
}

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
 * A picture on its way to the image host. It belongs to the form that is sent with it: the tile may be gone before
 * the picture has come.
 */
export function useUpload() {
  const [state, setState] = useState<'idle' | 'uploading' | keyof typeof PROBLEMS>('idle')
  const underWay = useRef<ChosenPhoto>(undefined)
  const [latest, setLatest] = useState<{ url: string; preview?: string }>()
  return {
    isUploading: state === 'uploading',
    problem: state === 'idle' || state === 'uploading' ? undefined : PROBLEMS[state],
    /** Whatever is on its way isn't handed on any more. */
    forget: () => {
      underWay.current = undefined
      setState('idle')
    },
    /** Where to show a picture from. */
    sourceOf: ({ url }: UploadedImage) => (latest?.url === url && latest.preview) || url,
    /** Takes what the player chooses, if anything, and hands it on once it is stored under a name that begins so. */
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
        // Whatever went wrong, the player can try again or go on without a picture.
        if (!chosen || underWay.current === chosen) setState(problem)
      }
    },
  }
}

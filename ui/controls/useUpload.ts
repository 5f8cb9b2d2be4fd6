import type { Photo } from '@quorvex/platform/photoPicker'
import { useState } from 'react'
import { type UploadedImage, uploadImage } from './uploadImage'

export type Upload = ReturnType<typeof useUpload>

/**
 * A picture on its way to the image host. It belongs to the form that is sent with it: the tile may be gone before
 * the picture has come.
 */
export function useUpload() {
  const [state, setState] = useState<'idle' | 'uploading' | 'failed'>('idle')
  return {
    isUploading: state === 'uploading',
    problem:
      state === 'failed'
        ? 'That image didn’t upload. You can try again, or carry on without one.'
        : undefined,
    forget: () => setState('idle'),
    /** Takes what the player chooses, if anything, and hands it on once it is stored under a name that begins so. */
    store: async (
      choosing: Promise<Photo | undefined>,
      publicId: string,
      onStored: (image: UploadedImage) => void,
    ) => {
      try {
        const photo = await choosing
        if (!photo) return
        setState('uploading')
        onStored(await uploadImage(photo, publicId))
        setState('idle')
      } catch {
        // Whatever went wrong, the player can try again or go on without a picture.
        setState('failed')
      }
    },
  }
}

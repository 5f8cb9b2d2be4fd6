/*
 * Shows a picture, or an empty frame, as a button for choosing and uploading a photo. `choose`
 * controls the order: it reports the start, waits for `pickAndUpload` and then reports the result.
 * The component itself remembers only whether this is going on. The picture comes from `imageUrl`,
 * so the parent has to store the result of `onFinishUpload` and pass in the new address.
 */
import { pickPhoto } from '@quorvex/platform/photoPicker'
import { Picture, type UploadedImage, uploadImage } from '@quorvex/ui'
import { useState } from 'react'
import { ActivityIndicator, Pressable, StyleSheet } from 'react-native'
import { Text } from '../Text'
import { useTheme } from '../ThemeProvider'
import { View } from '../View'

type ImageUploaderProps = {
  /** The beginning of the name under which the image host stores the picture. */
  publicId: string
  /** Called without an image if none was uploaded. */
  onFinishUpload: (image?: UploadedImage) => void
  /**
   * Called as soon as the button is pressed, before a photo has been chosen.
   */
  onStartUpload?: () => void
  /**
   * Called after a failed upload as well as after cancelling. `onFinishUpload` follows in both
   * cases.
   */
  onCancelUpload?: () => void
  imageUrl?: string
  disabled?: boolean
  size?: keyof typeof SIZES
  label?: string
  circular?: boolean
}

const SIZES = { sm: 80, md: 120, lg: 160 }

export function ImageUploader({
  publicId,
  onFinishUpload,
  onStartUpload,
  onCancelUpload,
  imageUrl,
  disabled = false,
  size = 'md',
  label,
  circular = false,
}: ImageUploaderProps) {
  const { theme } = useTheme()
  const [isUploading, setIsUploading] = useState(false)
  // The side of the square. Half of it as the corner radius gives a circle, for example 60 for the
  // medium size of 120.
  const sizePx = SIZES[size]
  const { surface, border } = theme.colors

  const choose = async () => {
    onStartUpload?.()
    // Set before the picker opens, so the button is already disabled while the player is choosing
    // and a second press cannot start another upload.
    setIsUploading(true)
    // Failures arrive as undefined and not as exceptions, so the lines below still run and the
    // button can be used again.
    const image = await pickAndUpload(publicId)
    setIsUploading(false)
    if (!image) onCancelUpload?.()
    onFinishUpload(image)
  }
  // A disabled button is dimmed, except during an upload, when the progress display inside it
  // would fade as well.
  return (
    <View gap={12} style={{ alignItems: 'center' }}>
      {label && (
        <Text variant="label" color="secondary">
          {label}
        </Text>
      )}
      <Pressable
        role="button"
        aria-label={imageUrl ? 'Change photo' : 'Add Photo'}
        aria-busy={isUploading}
        aria-disabled={disabled}
        disabled={disabled || isUploading}
        onPress={() => void choose()}
        style={[
          {
            width: sizePx,
            height: sizePx,
            alignItems: 'center',
            justifyContent: 'center',
            overflow: 'hidden',
            borderRadius: circular ? sizePx / 2 : theme.borderRadius.lg,
            opacity: disabled && !isUploading ? 0.5 : 1,
          },
          !imageUrl && {
            backgroundColor: surface.inputDisabled,
            borderWidth: 2,
            borderStyle: 'dashed',
            borderColor: border.input,
          },
        ]}
      >
        {imageUrl && (
          <Picture
            source={imageUrl}
            contentFit="cover"
            style={[StyleSheet.absoluteFill, isUploading && { opacity: 0.3 }]}
          />
        )}
        {isUploading ? <Uploading isOverImage={Boolean(imageUrl)} /> : !imageUrl && <AddPhoto />}
      </Pressable>
      {isUploading ? (
        <Text variant="caption" color="secondary" center>
          Please wait while we upload your image...
        </Text>
      ) : (
        imageUrl && (
          <Text variant="caption" color="tertiary" center>
            Tap to change
          </Text>
        )
      )}
    </View>
  )
}

/** Returns undefined if the player cancels or the upload fails. Either way, they can try again. */
async function pickAndUpload(publicId: string): Promise<UploadedImage | undefined> {
  try {
    const chosen = await pickPhoto({ purpose: publicId, cropTo: [1, 1] })
    // The picker returns a function, and calling it yields the photo. If there is nothing to call,
    // `photo` is undefined and the upload is skipped.
    const photo = await chosen?.()
    // The `await` matters: without it, a failed upload would reject after the `try` block had been
    // left, and `choose` would never reset `isUploading`. A photo without a type or data is not
    // uploaded, and the function returns undefined.
    if (photo?.mimeType && photo.base64) return await uploadImage(photo, publicId)
  } catch (error) {
    console.log('Image picker error:', error instanceof Error ? error.message : '')
  }
}

function AddPhoto() {
  return (
    <>
      <Text variant="h1" color="tertiary">
        +
      </Text>
      <Text variant="caption" color="tertiary">
        Add Photo
      </Text>
    </>
  )
}

/**
 * Fills the whole button. Over a picture it adds a dark layer and switches to the inverse text
 * colour, so that the text stays readable.
 */
function Uploading({ isOverImage }: { isOverImage: boolean }) {
  const { primary } = useTheme().theme.colors
  return (
    <View
      gap={8}
      style={[
        StyleSheet.absoluteFill,
        { alignItems: 'center', justifyContent: 'center' },
        isOverImage && { backgroundColor: 'rgba(0, 0, 0, 0.6)' },
      ]}
    >
      <ActivityIndicator aria-hidden size="large" color={primary.default} />
      <Text variant="caption" color={isOverImage ? 'inverse' : 'secondary'}>
        Uploading...
      </Text>
    </View>
  )
}

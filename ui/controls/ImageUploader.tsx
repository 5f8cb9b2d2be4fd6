/*
 * Shows a tile with the current image or a prompt to add one, and reports a new image, or null
 * after a removal, through `onChange`. A press on the tile hands the picker's promise to
 * `uploadPhoto`, which also receives `onChange`. The same function runs once on mount, for a photo
 * that is still waiting from before. The parent holds the image and passes it back as `value`,
 * while the busy state and the error text come from the upload, which is either the component's
 * own or the parent's.
 */
import { Announced } from '@quorvex/platform/Announced'
import { pickPhoto, waitingPhoto } from '@quorvex/platform/photoPicker'
import { useEffect } from 'react'
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native'
import { Box, VStack } from '../layout/Box'
import { Icon } from '../pictures/Icon'
import { Picture } from '../pictures/Picture'
import { Text } from '../text/Text'
import { useTheme } from '../theme/ThemeProvider'
import { withAlpha } from '../theme/themes'
import { radius } from '../theme/tokens'
import type { UploadedImage } from './uploadImage'
import { type Upload, useUpload } from './useUpload'

type ImageUploaderProps = {
  /** The prefix of the image's name at the image host. */
  publicId: string
  value?: UploadedImage | null
  onChange: (image: UploadedImage | null) => void
  /**
   * The result of `useUpload`. Pass it if the form waits for the upload, or may unmount this component before
   * the upload ends.
   */
  upload?: Upload
  label?: string
  hint?: string
  aspect?: keyof typeof SHAPES
  /** If false, the image isn't cropped, and the tile shows all of it. */
  crop?: boolean
  disabled?: boolean
  testID?: string
}

/**
 * The height is that of the tile, and `cropTo` is the width and height ratio for the picker. The
 * tile fills its parent's width, so the two can differ: at a width of 320, a 16:9 photo needs a
 * height of 180, but the tile has 150, and `cover` cuts off the rest.
 */
const SHAPES = {
  wide: { height: 150, cropTo: [16, 9] },
  square: { height: 140, cropTo: [1, 1] },
} satisfies Record<string, { height: number; cropTo: [number, number] }>

/** Lets the player select a photo, and uploads it to the image host. */
export function ImageUploader({
  publicId,
  value,
  onChange,
  upload,
  label,
  hint,
  aspect = 'wide',
  crop = true,
  disabled = false,
  testID,
}: ImageUploaderProps) {
  const { colors } = useTheme().theme
  const ownUpload = useUpload()
  // Hooks can't be called conditionally, so the component's own upload exists even when the
  // parent's is used.
  const { isUploading, problem, cancel, sourceOf, uploadPhoto } = upload ?? ownUpload
  const { height, cropTo } = SHAPES[aspect]
  const isBusy = disabled || isUploading

  const choose = () => {
    // Must come before the new upload starts, because afterwards it would discard the photo that
    // is being chosen.
    cancel()
    const choosing = pickPhoto({ purpose: publicId, cropTo: crop ? cropTo : undefined })
    return uploadPhoto(choosing, publicId, onChange)
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: only look for a pending photo on mount
  useEffect(() => {
    // Asks with the same `publicId` that `choose` gives the picker as its purpose. A failed lookup
    // counts as no photo, since the player hasn't started anything here that could fail.
    void uploadPhoto(
      waitingPhoto(publicId).catch(() => undefined),
      publicId,
      onChange,
    )
  }, [])

  return (
    <Box gap="xs">
      {label && (
        <Text variant="label" color="textSecondary">
          {label}
        </Text>
      )}
      <Pressable
        role="button"
        testID={testID}
        aria-label={value ? 'Replace image' : 'Add an image'}
        aria-disabled={isBusy}
        aria-busy={isUploading}
        disabled={isBusy}
        onPress={choose}
        style={[
          styles.tile,
          { height, backgroundColor: colors.surfaceMuted },
          !value && { borderWidth: 1, borderStyle: 'dashed', borderColor: colors.border },
        ]}
      >
        {value ? (
          <Picture
            source={sourceOf(value)}
            contentFit={crop ? 'cover' : 'contain'}
            // By default, phones would also cache the player's photo on disk.
            cachePolicy="memory"
            style={StyleSheet.absoluteFill}
          />
        ) : (
          <VStack gap="xs" align="center">
            <Icon name="plus" size={20} color="textTertiary" />
            <Text variant="caption" color="textSecondary">
              Add an image
            </Text>
          </VStack>
        )}
        {isUploading && (
          <View
            style={[
              StyleSheet.absoluteFill,
              styles.layer,
              { backgroundColor: withAlpha(colors.surfaceMuted, 0.85) },
            ]}
          >
            <ActivityIndicator aria-hidden color={colors.primary} />
          </View>
        )}
      </Pressable>
      {problem ? (
        <Announced urgent>
          <Text variant="caption" color="negative">
            {problem}
          </Text>
        </Announced>
      ) : (
        hint && (
          <Text variant="caption" color="textSecondary">
            {hint}
          </Text>
        )
      )}
      {value && (
        <Pressable
          role="button"
          onPress={() => {
            // This button stays usable during an upload. Without `cancel`, the upload could end
            // later and put an image back after the null.
            cancel()
            onChange(null)
          }}
        >
          <Text variant="caption" color="textSecondary">
            Remove image
          </Text>
        </Pressable>
      )}
    </Box>
  )
}

const styles = StyleSheet.create({
  tile: {
    width: '100%',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.lg,
    overflow: 'hidden',
  },
  layer: {
    alignItems: 'center',
    justifyContent: 'center',
  },
})

import type { EngagementChanges, EngagementRecord } from '@quorvex/api'
import { useUpdateEngagement } from '@quorvex/exchange/engagements'
import { errorMessage } from '@quorvex/frame/queries'
import {
  Button,
  Card,
  Field,
  Fieldset,
  HStack,
  ImageUploader,
  Text,
  type UploadedImage,
  useUpload,
} from '@quorvex/ui'
import { useState } from 'react'

const MAX_TITLE_LENGTH = 120
const MAX_DESCRIPTION_LENGTH = 500

type Details = { title: string; description: string; image: EngagementRecord['image'] }

/**
 * The organiser's unsaved changes. All other fields show the contest's current
 * values, which can change elsewhere.
 */
type Edits = Partial<Details>

const NO_EDITS: Edits = {}

/** Lets the organiser edit the title, description and picture that players see. */
export function ContestDetailsCard({ engagement }: { engagement: EngagementRecord }) {
  const { engagement_key } = engagement
  const [edits, setEdits] = useState(NO_EDITS)
  const upload = useUpload()
  const update = useUpdateEngagement()
  const saved = detailsOf(engagement)
  const shown = { ...saved, ...edits }
  const changes = changedFields(edits, saved, comparedValue)
  const isChanged = Object.keys(changes).length > 0
  // A field that has its saved value again no longer counts as edited.
  const edit = (edited: Edits) => setEdits(now => changedFields({ ...now, ...edited }, saved))
  return (
    <Card title="Details" gap="md">
      <Text variant="caption" color="textSecondary">
        What players see on the contest card and at the top of this page. Changes show up straight
        away, including for players who have already joined.
      </Text>
      <Fieldset isSending={update.isPending} gap="md">
        <ImageUploader
          label="Image"
          hint="Shown on the contest card. 16:9 looks best."
          aspect="wide"
          publicId={`engagement_${engagement_key.replace(':', '_')}`}
          // The uploader only reads the picture's URL, so the cast is safe.
          value={shown.image?.url ? (shown.image as UploadedImage) : null}
          onChange={image => edit({ image })}
          upload={upload}
        />
        <Field
          label="Title"
          value={shown.title}
          onChangeText={title => edit({ title })}
          maxLength={MAX_TITLE_LENGTH}
          error={update.error ? errorMessage(update.error) : undefined}
        />
        <Field
          label="Description"
          value={shown.description}
          onChangeText={description => edit({ description })}
          maxLength={MAX_DESCRIPTION_LENGTH}
          placeholder="What is this contest, and who is it for?"
          multiline
        />
      </Fieldset>
      <HStack gap="sm">
        <Button
          title="Save changes"
          disabled={!isChanged || !shown.title.trim()}
          loading={update.isPending}
          onPress={() =>
            update.mutate(
              { engagement_key, ...toRequest(changes) },
              // Keep edits made while this request was in flight, such as a picture
              // that has finished uploading.
              { onSuccessAnywhere: () => setEdits(now => changedFields(now, edits)) },
            )
          }
        />
        {isChanged && (
          <Button
            title="Discard"
            variant="ghost"
            disabled={update.isPending}
            onPress={() => {
              upload.cancel()
              setEdits(NO_EDITS)
            }}
          />
        )}
      </HStack>
    </Card>
  )
}

function detailsOf({ title, description, image }: EngagementRecord): Details {
  return { title: title ?? '', description: description ?? '', image }
}

function changedFields(edits: Edits, saved: Edits, read = (detail: unknown) => detail): Edits {
  const isEdit = ([name, edit]: [string, unknown]) =>
    read(edit) !== read(saved[name as keyof Details])
  return Object.fromEntries(Object.entries(edits).filter(isEdit))
}

/** Returns what decides whether a field has changed: the trimmed text, or the picture's URL. */
function comparedValue(detail: unknown): unknown {
  return typeof detail === 'string' ? detail.trim() : Object(detail).url
}

/** Builds the request's fields. Null clears a field. */
function toRequest(changes: Edits): EngagementChanges {
  const sent = Object.entries(changes).map(([name, detail]) => [
    name,
    (typeof detail === 'string' ? detail.trim() : detail) || null,
  ])
  return Object.fromEntries(sent)
}

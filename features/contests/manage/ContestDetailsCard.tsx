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

const LONGEST_TITLE = 120
const LONGEST_DESCRIPTION = 500

type Details = { title: string; description: string; image: EngagementRecord['image'] }

/**
 * The organiser's unsaved changes. All other fields show the contest's current
 * values, which can change elsewhere.
 */
type Edits = Partial<Details>

const NOTHING: Edits = {}

/** Lets the organiser edit the title, description and picture that players see. */
export function ContestDetailsCard({ engagement }: { engagement: EngagementRecord }) {
  const { engagement_key } = engagement
  const [edits, change] = useState(NOTHING)
  const upload = useUpload()
  const update = useUpdateEngagement()
  const saved = detailsOf(engagement)
  const shown = { ...saved, ...edits }
  const changes = differing(edits, saved, contentOf)
  const isChanged = Object.keys(changes).length > 0
  // A field that has its saved value again no longer counts as edited.
  const edit = (edited: Edits) => change(now => differing({ ...now, ...edited }, saved))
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
          maxLength={LONGEST_TITLE}
          error={update.error ? errorMessage(update.error) : undefined}
        />
        <Field
          label="Description"
          value={shown.description}
          onChangeText={description => edit({ description })}
          maxLength={LONGEST_DESCRIPTION}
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
              { engagement_key, ...toSend(changes) },
              // Keep edits made while this request was in flight, such as a picture
              // that has finished uploading.
              { onTaken: () => change(now => differing(now, edits)) },
            )
          }
        />
        {isChanged && (
          <Button
            title="Discard"
            variant="ghost"
            disabled={update.isPending}
            onPress={() => {
              upload.forget()
              change(NOTHING)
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

function differing(edits: Edits, saved: Edits, read = (detail: unknown) => detail): Edits {
  const isEdit = ([name, edit]: [string, unknown]) =>
    read(edit) !== read(saved[name as keyof Details])
  return Object.fromEntries(Object.entries(edits).filter(isEdit))
}

/** Returns what decides whether a field has changed: the trimmed text, or the picture's URL. */
function contentOf(detail: unknown): unknown {
  return typeof detail === 'string' ? detail.trim() : Object(detail).url
}

/** Builds the request's fields. Null clears a field. */
function toSend(changes: Edits): EngagementChanges {
  const sent = Object.entries(changes).map(([name, detail]) => [
    name,
    (typeof detail === 'string' ? detail.trim() : detail) || null,
  ])
  return Object.fromEntries(sent)
}

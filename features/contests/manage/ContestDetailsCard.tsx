import type { EngagementRecord } from '@quorvex/api'
import { useUpdateEngagement } from '@quorvex/exchange/engagements'
import { errorMessage } from '@quorvex/frame/queries'
import { Button, Card, Field, HStack, ImageUploader, Text, type UploadedImage } from '@quorvex/ui'
import { useKept } from '../useKept'

const LONGEST_TITLE = 120
const LONGEST_DESCRIPTION = 500

type Draft = { title: string; description: string; image: EngagementRecord['image'] }

/** What the organiser has typed and not saved. */
type Typed = { draft?: Draft }

const NOTHING: Typed = {}

/** What players see of the contest, for its organiser to change. */
export function ContestDetailsCard({ engagement }: { engagement: EngagementRecord }) {
  const { engagement_key } = engagement
  const [{ draft }, change] = useKept(`details ${engagement_key}`, NOTHING)
  const update = useUpdateEngagement()
  const shown = draft ?? draftOf(engagement)
  const changes = changesIn(shown, engagement)
  const isChanged = Object.keys(changes).length > 0
  const edit = (typed: Partial<Draft>) => change(() => ({ draft: { ...shown, ...typed } }))
  return (
    <Card title="Details" gap="md">
      <Text variant="caption" color="textSecondary">
        What players see on the contest card and at the top of this page. Changes show up straight
        away, including for players who have already joined.
      </Text>
      <ImageUploader
        label="Image"
        hint="Shown on the contest card. 16:9 looks best."
        aspect="wide"
        publicId={`engagement_${engagement_key.replace(':', '_')}`}
        // Only the address is read of a picture.
        value={shown.image?.url ? (shown.image as UploadedImage) : null}
        onChange={image => edit({ image })}
        disabled={update.isPending}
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
      <HStack gap="sm">
        <Button
          title="Save changes"
          disabled={!isChanged || !shown.title.trim()}
          loading={update.isPending}
          onPress={() =>
            update.mutate(
              { engagement_key, ...changes },
              // What was typed while it was saved is still to be saved.
              { onSuccess: () => change(now => (now.draft === draft ? NOTHING : now)) },
            )
          }
        />
        {isChanged && (
          <Button
            title="Discard"
            variant="ghost"
            disabled={update.isPending}
            onPress={() => change(() => NOTHING)}
          />
        )}
      </HStack>
    </Card>
  )
}

function draftOf({ title, description, image }: EngagementRecord): Draft {
  return { title: title ?? '', description: description ?? '', image }
}

/** Only what differs is sent; null clears. */
function changesIn(draft: Draft, engagement: EngagementRecord) {
  const before = draftOf(engagement)
  const title = draft.title.trim()
  const description = draft.description.trim()
  return {
    ...(title !== before.title.trim() && { title }),
    ...(description !== before.description.trim() && { description: description || null }),
    ...(draft.image?.url !== before.image?.url && { image: draft.image ?? null }),
  }
}

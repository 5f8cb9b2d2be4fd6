/*
 * Turns organisers' input into contests and looks contests up again. Creation validates the input,
 * builds the engagement, hands it to its kind, checks the limits, settles the code and only then
 * adds the contest to the `byKey` map. The lookups read that same map and build on one another:
 * `requireOrganiser` calls `requireEngagement`, which calls `findEngagement`, so the visibility
 * check applies to all three. Updates change the stored object in place.
 */
import {
  Cents,
  Count,
  ExactText,
  Flag,
  fields,
  Optional,
  Text,
  Time,
  validatorFor,
} from '@quorvex/service/http'
import { assertOwnPicture } from '@quorvex/service/images'
import { Refusal, type World } from '@quorvex/service/world'
import { isVisibleTo } from './access'
import { claimCode, newCode } from './codes'
import type { ContestFields } from './contestFields'
import type { ContestKind, Engagement } from './engagement'
import { contestsIn } from './state'

/**
 * In cents, so 1,000,000 means $10,000. Exactly that amount is still accepted.
 */
const MAX_ENTRY_COST = 10_000_00

const TITLE = Text(120)
const DESCRIPTION = ExactText(500)
/** The image host's response to an upload. Only its URL is used. */
const PICTURE = fields({ url: Text() })

const readDraft = validatorFor(
  fields({
    title: TITLE,
    description: Optional(DESCRIPTION),
    detail: Optional(DESCRIPTION),
    image: Optional(PICTURE),
    market_type: Optional(Text(20)),
    buy_in: Optional(Cents),
    max_players: Optional(Count),
    invite_only: Optional(Flag),
    competition_code: Optional(Text(100)),
    scheduled_datetime: Optional(Time),
    closes_at: Optional(Time),
  }),
)

const readChanges = validatorFor(
  fields({
    title: Optional(TITLE),
    description: Optional(DESCRIPTION),
    image: Optional(PICTURE),
  }),
)

/** Creates a draft. `activate` opens it for entries. */
export function createEngagement(
  world: World,
  organiser: string,
  kind: ContestKind,
  given: ContestFields,
): Engagement {
  const draft = readDraft(given)
  const engagement_id = world.newId()
  // A `max_players` of 0 becomes undefined, which means no limit. Without `closes_at`, entries
  // close at the scheduled start.
  const engagement: Engagement = {
    engagement_id,
    engagement_key: `${kind.type}:${engagement_id}`,
    kind,
    status: 'draft',
    title: draft.title,
    description: (draft.description ?? draft.detail)?.trim() || null,
    image: shownPicture(draft.image),
    market_type: draft.market_type === 'FREE' ? 'FREE' : 'FOR_MONEY',
    organiser,
    entryCost: draft.buy_in ?? 0,
    capacity: draft.max_players || undefined,
    inviteOnly: draft.invite_only ?? false,
    foundByPlayers: new Set(),
    foundOnInstalls: new Set(),
    groups: new Set(),
    starts_at: draft.scheduled_datetime,
    closes_at: draft.closes_at ?? draft.scheduled_datetime,
    created_at: world.clock.now(),
    entries: new Map(),
    winnings: new Map(),
  }
  // Runs before the limits are checked. They read the engagement and not the draft, so they also
  // cover a capacity or entry cost that the kind sets here.
  kind.create(world, engagement, given)
  if (engagement.capacity === 1) {
    throw new Refusal(400, 'Fewer than two players make no contest.')
  }
  if (engagement.entryCost > MAX_ENTRY_COST) {
    throw new Refusal(400, 'No entry costs more than $10,000.')
  }
  // Comes after the checks, so a refused contest never claims a code.
  if (draft.competition_code) claimCode(world, engagement, draft.competition_code)
  else engagement.code = newCode(world)
  // Comes last: if any step above throws, no lookup can find the half-made contest.
  contestsIn(world).byKey.set(engagement.engagement_key, engagement)
  return engagement
}

/** Changes only the fields that were sent. Null removes the description or the picture. */
export function updateEngagement(engagement: Engagement, sent: ContestFields) {
  const { title, description, image } = readChanges(sent)
  // Checked before the first assignment, so a refused picture leaves the title and description
  // unchanged too.
  const picture = shownPicture(image)
  engagement.title = title ?? engagement.title
  // Looks at `sent` to tell a missing field, which keeps the old text, from null, which removes
  // it. Text of only spaces also becomes null.
  if (sent.description !== undefined) engagement.description = description?.trim() || null
  if (sent.image !== undefined) engagement.image = picture
}

function shownPicture(image: { url: string } | undefined): Engagement['image'] {
  return image ? { url: assertOwnPicture(image.url) } : null
}

/** Returns a contest that the viewer may see. Everybody else gets the same error as for a missing contest. */
export function requireEngagement(
  world: World,
  key: string,
  viewer?: string,
  install?: string,
): Engagement {
  const engagement = findEngagement(world, key, viewer, install)
  if (!engagement) throw new Refusal(404, 'There is no such contest.')
  return engagement
}

/** Like `requireEngagement`, but returns undefined instead of throwing. */
export function findEngagement(
  world: World,
  key: string,
  viewer?: string,
  install?: string,
): Engagement | undefined {
  const engagement = contestsIn(world).byKey.get(key)
  // A hidden contest and an unknown key both give undefined, so callers can't tell them apart.
  return engagement && isVisibleTo(world, engagement, viewer, install) ? engagement : undefined
}

/** Returns a contest for an action that only its organiser may take. */
export function requireOrganiser(world: World, key: string, player_id: string): Engagement {
  // Visibility comes first: a player who can't see the contest gets the 404, and only one who can
  // see it learns from the 409 that somebody else organises it.
  const engagement = requireEngagement(world, key, player_id)
  if (engagement.organiser !== player_id) {
    throw new Refusal(409, 'Only the organizer of this contest can do that.')
  }
  return engagement
}

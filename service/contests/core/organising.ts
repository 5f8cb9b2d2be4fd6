import {
  asInput,
  flag,
  type Input,
  optionalNumber,
  optionalText,
  text,
} from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import { claimCode, newCode } from './codes'
import type { Kind } from './kind'
import { contestsIn, type Engagement } from './state'

const LONGEST_TITLE = 120
const LONGEST_DESCRIPTION = 500
const MOST_PLAYERS = 100_000
const MOST_DOLLARS = 10_000

/** Makes a draft. Its organiser opens it for entries when everything is in place. */
export function createEngagement(
  world: World,
  organiser: string,
  kind: Kind,
  input: Input,
): Engagement {
  const engagement_id = world.newId()
  const inviteOnly = flag(input, 'invite_only')
  const capacity = optionalNumber(input, 'max_players') || undefined
  if (
    capacity !== undefined &&
    !(Number.isInteger(capacity) && capacity > 1 && capacity <= MOST_PLAYERS)
  ) {
    throw new Refusal(400, 'A contest needs room for at least two players.')
  }
  const starts_at = timeIn(input, 'scheduled_datetime')
  const engagement: Engagement = {
    engagement_id,
    engagement_key: `${kind.type}:${engagement_id}`,
    kind,
    status: 'draft',
    title: text(input, 'title', LONGEST_TITLE),
    description: optionalText(input, 'description', LONGEST_DESCRIPTION)?.trim() || null,
    image: pictureIn(input),
    market_type: input.market_type === 'FREE' ? 'FREE' : 'FOR_MONEY',
    organiser,
    entryCost: priceIn(input, 'buy_in'),
    capacity,
    inviteOnly,
    starts_at,
    closes_at: timeIn(input, 'closes_at') ?? starts_at,
    created_at: world.clock.now(),
    entries: new Map(),
    winnings: new Map(),
  }
  kind.create(world, engagement, input)
  const wanted = optionalText(input, 'competition_code', 100)?.trim()
  if (wanted) claimCode(world, engagement, wanted)
  else if (inviteOnly) engagement.code = newCode(world)
  contestsIn(world).byKey.set(engagement.engagement_key, engagement)
  return engagement
}

/** Only what is named changes. Null takes the description or the picture away. */
export function updateEngagement(engagement: Engagement, changes: Input) {
  const title =
    changes.title === undefined ? engagement.title : text(changes, 'title', LONGEST_TITLE)
  const description = optionalText(changes, 'description', LONGEST_DESCRIPTION)?.trim() || null
  const image = pictureIn(changes)
  engagement.title = title
  if (changes.description !== undefined) engagement.description = description
  if (changes.image !== undefined) engagement.image = image
}

/** A contest that `viewer` may know of: a draft is its organiser's own. */
export function engagementOf(world: World, key: string, viewer?: string): Engagement {
  const engagement = contestsIn(world).byKey.get(key)
  if (!engagement || (engagement.status === 'draft' && engagement.organiser !== viewer)) {
    throw new Refusal(404, 'There is no such contest.')
  }
  return engagement
}

/** The same for what only its organiser may do. */
export function organisedBy(world: World, key: string, player_id: string): Engagement {
  const engagement = engagementOf(world, key, player_id)
  if (engagement.organiser !== player_id) {
    throw new Refusal(409, 'Only the organizer of this contest can do that.')
  }
  return engagement
}

/** Dollars as the app sends them, in cents. Free when absent. */
export function priceIn(input: Input, key: string, otherwise = 0): number {
  const dollars = optionalNumber(input, key) ?? otherwise
  if (dollars < 0 || dollars > MOST_DOLLARS) {
    throw new Refusal(400, `"${key}" must be between 0 and ${MOST_DOLLARS}`)
  }
  return Math.round(dollars * 100)
}

export function timeIn(input: Input, key: string): number | undefined {
  const sent = optionalText(input, key, 100)
  if (!sent) return undefined
  const time = Date.parse(sent)
  if (Number.isNaN(time)) throw new Refusal(400, `"${key}" must be a time`)
  return time
}

function pictureIn({ image }: Input): object | null {
  return image === undefined || image === null ? null : asInput(image)
}

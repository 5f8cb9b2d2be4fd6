import { ApiError, getPlayersByIds, type Id, searchPlayersByValue } from '@quorvex/api'

/** A username is sought among those that begin like it: this far, in pages. */
const MOST_PAGES = 5

/**
 * The ids of the players whom somebody has typed by id or by username, with or without "@". Throws when
 * one of them is nobody, and names all such: an invitation goes to everybody meant, or to nobody yet.
 */
export async function findInvitees(typed: string): Promise<Id[]> {
  const names = [...new Set(typed.split(/[\s,;]+/).filter(Boolean))]
  try {
    const known = await idsAmong(names.filter(name => /^\d+$/.test(name)))
    const found = await Promise.all(
      // A username may be all digits, too.
      names.map(async name => (known.has(name) ? name : idOf(name.replace(/^@/, '')))),
    )
    const strangers = names.filter((_name, index) => found[index] === undefined)
    if (strangers.length > 0) {
      throw new Error(`We can’t find ${strangers.join(', ')}. Nobody has been invited yet.`)
    }
    return [...new Set(found.flatMap(id => id ?? []))]
  } catch (failure) {
    // Only a failed invitation may have been sent.
    if (!(failure instanceof ApiError)) throw failure
    throw new Error('We couldn’t look these players up, so nobody has been invited yet.')
  }
}

async function idsAmong(ids: string[]): Promise<Set<string>> {
  if (ids.length === 0) return new Set()
  const { players = [] } = await getPlayersByIds(ids)
  return new Set(players.map(({ player_id }) => String(player_id)))
}

async function idOf(username: string): Promise<string | undefined> {
  let offset = 0
  for (let page = 0; page < MOST_PAGES; page++) {
    const { players = [] } = await searchPlayersByValue(username, offset)
    const player = players.find(each => each.username?.toLowerCase() === username.toLowerCase())
    if (player) return String(player.player_id)
    if (players.length === 0) return undefined
    offset += players.length
  }
  return undefined
}

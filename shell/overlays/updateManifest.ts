/**
 * Turns a manifest of unknown shape into terms that are always complete: missing or wrongly typed
 * texts and lists become empty ones, so callers needn't check them.
 */
export type UpdateTerms = { isRequired: boolean; message: string; notes: string[] }

/** Reads from an update's manifest whether it is required, and what to tell the player about it. */
export function updateTerms(manifest: unknown): UpdateTerms {
  const extra = readField(manifest, 'extra')
  // Falls back to `extra` only if the nested settings are null or undefined. An empty settings
  // object still counts, and the two are never merged.
  const settings = readField(readField(extra, 'expoClient'), 'extra') ?? extra
  const message = readField(settings, 'otaMessage')
  const notes = readField(settings, 'otaNotes')
  return {
    isRequired: Boolean(readField(settings, 'otaRequired')),
    message: typeof message === 'string' ? message : '',
    notes: Array.isArray(notes) ? notes.filter(isFilledText) : [],
  }
}

/**
 * Gives undefined for anything that isn't an object, so lookups can be nested without checking
 * each level.
 */
function readField(record: unknown, key: string): unknown {
  return typeof record === 'object' && record !== null
    ? (record as Record<string, unknown>)[key]
    : undefined
}

function isFilledText(note: unknown): note is string {
  return typeof note === 'string' && note.trim() !== ''
}

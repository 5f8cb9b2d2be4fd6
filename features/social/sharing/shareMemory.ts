/** Which share prompts the player has answered, and whether to stop showing them for a while. */
export type ShareMemory = {
  /** Subjects, the oldest first. */
  dismissed: string[]
  shared: string[]
  /** Dismissals since the last share. */
  streak: number
  /** When the pause began in which no prompts are shown. */
  cooldownAt?: number
}

export const NOTHING_ANSWERED: ShareMemory = { dismissed: [], shared: [], streak: 0 }

const MAX_REMEMBERED = 200
const COOLDOWN_MS = 14 * 24 * 3_600_000
const DISMISSALS_BEFORE_COOLDOWN = 2

export function isMuted(memory: ShareMemory, subject: string, now: number): boolean {
  const { dismissed, shared, cooldownAt } = memory
  return (
    dismissed.includes(subject) ||
    shared.includes(subject) ||
    (cooldownAt !== undefined && now - cooldownAt < COOLDOWN_MS)
  )
}

export function withDismissal(memory: ShareMemory, subject: string, now: number): ShareMemory {
  const streak = memory.streak + 1
  return {
    ...memory,
    dismissed: remember(memory.dismissed, subject),
    streak,
    cooldownAt: streak >= DISMISSALS_BEFORE_COOLDOWN ? now : memory.cooldownAt,
  }
}

export function withShare({ dismissed, shared }: ShareMemory, subject: string): ShareMemory {
  return { dismissed, shared: remember(shared, subject), streak: 0 }
}

function remember(subjects: string[], subject: string): string[] {
  return [...subjects, subject].slice(-MAX_REMEMBERED)
}

/** Parses the stored answers. Ignores invalid values, because other programs can change the storage. */
export function parseMemory(text: string): ShareMemory {
  const kept: Partial<Record<keyof ShareMemory, unknown>> = JSON.parse(text) ?? {}
  return {
    dismissed: stringsIn(kept.dismissed),
    shared: stringsIn(kept.shared),
    streak: Number(kept.streak) || 0,
    cooldownAt: Number(kept.cooldownAt) || undefined,
  }
}

function stringsIn(list: unknown): string[] {
  return Array.isArray(list) ? list.filter(subject => typeof subject === 'string') : []
}

const LIVE = new Set(['live', 'inprogress', 'in_progress', 'playing', 'active'])
const FINAL = new Set(['final', 'closed', 'complete', 'completed', 'ended'])

/** Sports data come from several sources, each with words of its own. */
export function isLive(status: string | undefined): boolean {
  return LIVE.has(status?.toLowerCase() ?? '')
}

export function isFinal(status: string | undefined): boolean {
  return FINAL.has(status?.toLowerCase() ?? '')
}

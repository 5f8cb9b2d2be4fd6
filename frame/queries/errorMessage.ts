/** The words for a failed call: the service's own where it gave some. */
export function errorMessage(error: unknown, fallback = 'Something went wrong.'): string {
  if (!isRecord(error)) return fallback
  const response = isRecord(error.response) ? error.response : {}
  const body = isRecord(response.data) ? response.data : {}
  const texts = [body.message, body.error, error.message]
  return texts.find(text => typeof text === 'string') ?? fallback
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null
}

/** Asking again doesn't help then: the record is another player's, or there never was one. */
export function isNotFound(error: unknown): boolean {
  return /not found/i.test(errorMessage(error, ''))
}

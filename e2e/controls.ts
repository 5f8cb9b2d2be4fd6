export type TestPlayer = {
  player_id: string
  username: string
  phone: string
  email: string
  password: string
  access_token: string
  refresh_token: string
  expire_datetime: string
}

/** Returns functions that control the service, and that send requests as other players. */
export function controlsOf(origin: string) {
  /** Sends a request to one of the service's test controls: a POST if there is a body, otherwise a GET. */
  async function control<Answer>(
    path: string,
    body?: object,
    method = body ? 'POST' : 'GET',
  ): Promise<Answer> {
    const response = await fetch(`${origin}/control${path}`, {
      method,
      headers: body ? { 'content-type': 'application/json' } : undefined,
      body: JSON.stringify(body),
    })
    if (!response.ok) throw new Error(`${path}: ${await response.text()}`)
    return response.json()
  }
  /** Sends a request as the app of another player would. */
  async function sendAs(player: TestPlayer, method: string, path: string, body?: object) {
    const response = await fetch(origin + path, {
      method,
      headers: {
        ...(body && { 'content-type': 'application/json' }),
        authorization: `Bearer ${player.access_token}`,
        'x-api-key': 'test',
        distinctid: player.player_id,
        sessionid: player.player_id,
      },
      body: JSON.stringify(body),
    })
    const text = await response.text()
    if (!response.ok) throw new Error(`${method} ${path}: ${text}`)
    // Some successful responses have no body.
    return JSON.parse(text || '{}')
  }
  return {
    control,
    sendAs,
    /** Creates a player for this test: verified and allowed to do everything, unless `details` say otherwise. */
    newPlayer: (details: object = {}) => control<TestPlayer>('/players', details),
    /** Returns the latest code that was sent to this phone number or email address. */
    latestCode: async (to: string) =>
      (await control<{ code: string }>(`/codes?to=${encodeURIComponent(to)}`)).code,
  }
}

/**
 * Returns when a game on today's board should start: in five minutes. Just before midnight that would be
 * tomorrow, so the game has already started.
 */
export function minutesToStart(): number {
  const soon = new Date(Date.now() + 5 * 60_000)
  return soon.getDate() === new Date().getDate() ? 5 : -5
}

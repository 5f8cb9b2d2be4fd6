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

/** What tests hold in their hands besides the app. */
export function controlsOf(origin: string) {
  /** Calls one of the service's controls for tests: a POST with a body, else a GET. */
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
  /** What another player's app would send there, or read. */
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
    // What tells nothing may be empty.
    return JSON.parse(text || '{}')
  }
  return {
    control,
    sendAs,
    /** A player of the test's own: verified and able to do everything, unless told otherwise. */
    newPlayer: (details: object = {}) => control<TestPlayer>('/players', details),
    /** The latest code that was texted or mailed there. */
    latestCode: async (to: string) =>
      (await control<{ code: string }>(`/codes?to=${encodeURIComponent(to)}`)).code,
  }
}

/** For a game that starts soon, but today: just before midnight it has begun already. */
export function minutesToStart(): number {
  const soon = new Date(Date.now() + 5 * 60_000)
  return soon.getDate() === new Date().getDate() ? 5 : -5
}

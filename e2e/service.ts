import { expect, type Page } from '@playwright/test'

/** The first of three ports: the tests' service, their app and their gallery. */
const PORT = Number(process.env.TEST_PORT ?? 4180)

/** The local service that all tests share. */
export const SERVICE = `http://localhost:${PORT}`
export const APP = `http://localhost:${PORT + 1}`
export const GALLERY = `http://localhost:${PORT + 2}`

export type TestPlayer = {
  player_id: string
  username: string
  phone: string
  email: string
  password: string
  access_token: string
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
  return {
    control,
    /** A player of the test's own: verified and able to do everything, unless told otherwise. */
    newPlayer: (details: object = {}) => control<TestPlayer>('/players', details),
    /** The latest code that was texted or mailed there. */
    latestCode: async (to: string) =>
      (await control<{ code: string }>(`/codes?to=${encodeURIComponent(to)}`)).code,
  }
}

export const { control, newPlayer, latestCode } = controlsOf(SERVICE)

/** Signs in as a player would, and goes on to `next`. */
export async function signIn(page: Page, player: TestPlayer, next = '/markets') {
  await page.goto(`/sign-in?next=${encodeURIComponent(next)}`)
  await page.getByLabel('Username, email or phone').fill(player.username)
  await page.getByLabel('Password', { exact: true }).fill(player.password)
  await page.getByLabel('Password', { exact: true }).press('Enter')
  await expect(page.getByText('Signed in.')).toBeVisible()
}

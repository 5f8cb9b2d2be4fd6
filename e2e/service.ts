import { expect, type Page } from '@playwright/test'

/** The local service that all tests share. */
export const SERVICE = process.env.SERVICE_ORIGIN ?? 'http://localhost:4180'

export type TestPlayer = {
  player_id: string
  username: string
  phone: string
  email: string
  password: string
  access_token: string
}

/** Calls one of the service's controls for tests: a POST with a body, else a GET. */
export async function control<Answer>(path: string, body?: object): Promise<Answer> {
  const response = await fetch(`${SERVICE}/control${path}`, {
    method: body ? 'POST' : 'GET',
    headers: body ? { 'content-type': 'application/json' } : undefined,
    body: JSON.stringify(body),
  })
  if (!response.ok) throw new Error(`${path}: ${await response.text()}`)
  return response.json()
}

/** A player of the test's own: verified and able to do everything, unless told otherwise. */
export function newPlayer(details: object = {}): Promise<TestPlayer> {
  return control('/players', details)
}

/** The latest code that was texted or mailed there. */
export async function latestCode(to: string): Promise<string> {
  return (await control<{ code: string }>(`/codes?to=${encodeURIComponent(to)}`)).code
}

/** Signs in as a player would, and goes on to `next`. */
export async function signIn(page: Page, player: TestPlayer, next = '/markets') {
  await page.goto(`/sign-in?next=${encodeURIComponent(next)}`)
  await page.getByLabel('Username, email or phone').fill(player.username)
  await page.getByLabel('Password', { exact: true }).fill(player.password)
  await page.getByLabel('Password', { exact: true }).press('Enter')
  await expect(page.getByText('Signed in.')).toBeVisible()
}

import { APIOverrides, authLogin } from '@quorvex/api'

/** The password of every player in the local service's seed data. */
const PASSWORD = 'Kickoff-26'

export async function signInAs(username: string) {
  const response = await authLogin(
    { attribute: 'username' },
    { value: username, password: PASSWORD },
  )
  if (!response.access_token) throw new Error(response.message)
  await APIOverrides.authenticateApp(response, { cache: true })
}

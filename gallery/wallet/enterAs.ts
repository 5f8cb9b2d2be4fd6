import { APIOverrides, authLogin } from '@quorvex/api'

/** What all players that the local service begins with sign in with. */
const PASSWORD = 'Kickoff-26'

export async function enterAs(username: string) {
  const answer = await authLogin({ attribute: 'username' }, { value: username, password: PASSWORD })
  if (!answer.access_token) throw new Error(answer.message)
  await APIOverrides.authenticateApp(answer, { cache: true })
}

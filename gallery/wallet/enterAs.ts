import { APIOverrides, authLogin } from '@quorvex/api'

/** The password of every player in the local service's seed data. */
const PASSWORD = 'Kickoff-26'

export async function enterAs(username: string) {
  const answer = await authLogin({ attribute: 'username' }, { value: username, password: PASSWORD })
  if (!answer.access_token) throw new Error(answer.message)
  await APIOverrides.authenticateApp(answer, { cache: true })
}

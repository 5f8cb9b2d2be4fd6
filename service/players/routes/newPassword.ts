import { exactText, type Input } from '@quorvex/service/http'
import type { NewPassword } from '../credentials'

/** A password is always typed twice; calls disagree on the name of the second. */
export function newPassword(body: Input, again: 're_password' | 'repassword'): NewPassword {
  return { password: exactText(body, 'password'), repeated: exactText(body, again) }
}

export const PASSWORD_MIN_LENGTH = 8

export const PASSWORD_RULES = [
  {
    key: 'length',
    label: 'At least 8 characters',
    test: (password: string) => password.length >= PASSWORD_MIN_LENGTH,
  },
  { key: 'number', label: 'A number', test: (password: string) => /\d/.test(password) },
  {
    key: 'special',
    label: 'A special character',
    test: (password: string) => /[^A-Za-z0-9]/.test(password),
  },
]

export function passwordMeetsRules(password: string): boolean {
  return PASSWORD_RULES.every(rule => rule.test(password))
}

/**
 * Returns an error for a password that can be set but never used to sign in: signing in encodes each
 * character as one byte, which is impossible for "€", for example.
 */
export function passwordProblem(password: string): string | undefined {
  const unsendable = [...password].find(character => character > '\u00ff')
  return unsendable && `A password can’t have “${unsendable}” in it. Use another character.`
}

/**
 * Validates what a player types when signing in and formats phone numbers. Single-value validators
 * return a result with a message for the player, and isAttributeValid picks one of them by
 * attribute name. Two functions build on it: one walks the fields a strategy requires, the other
 * walks the fields that were submitted. Both stop at the first failure, so the order of checks
 * decides which message is shown.
 */
export type ValidationResult = { valid: boolean; error?: string }

/** One field that a player filled in, such as {attribute: "phone", value: "5551234567"}. */
export type PlayerAttribute = { attribute: string; value?: string }

/** One field that a sign-in strategy uses. */
export type StrategyIdentifier = {
  /**
   * If this is missing on a required field, isStrategyValid fails with the message "General".
   */
  auth_identifier?: { attribute: string }
  /**
   * Shown to the player in the message for a missing value.
   */
  label?: string
  optional?: boolean
}

export type StrategyRequest = {
  auth_strategy_id?: string
  device_id?: string
  attributes: PlayerAttribute[]
}

/**
 * One shared object for successful results, so callers must not modify what they receive.
 */
const VALID: ValidationResult = { valid: true }

/**
 * Keys must be lower case, because the domain is lowercased before the lookup.
 */
const MISSPELT_DOMAINS = new Map([
  ['gmial.com', 'gmail.com'],
  ['gmai.com', 'gmail.com'],
  ['yahooo.com', 'yahoo.com'],
  ['hotmial.com', 'hotmail.com'],
])

/**
 * Keys must be lower case here too. Each of these validators refuses a blank value, so optional
 * fields have to be handled before one is called.
 */
const VALIDATORS = new Map([
  ['email', isEmailValid],
  ['phone', isPhoneValid],
  ['username', isUsernameValid],
  ['password', isPasswordValid],
])

/**
 * Groups the digits as 555-123-4567, with "1-" in front if there is a leading 1. Text that doesn't
 * fit is returned untouched, so a partly typed number stays as it is.
 */
export function formatPhone(text: string): string {
  const [, country, area, exchange, line] =
    unformatPhone(text).match(/^(1?)(\d{3})(\d{3})(\d{4})$/) ?? []
  // Tests the area and not the country, since the country group is an empty string for a ten-digit
  // number.
  if (!area) return text
  return `${country ? '1-' : ''}${area}-${exchange}-${line}`
}

export function unformatPhone(text: string): string {
  return text.replace(/\D/g, '')
}

export function processPhone(text: string): { formatted: string; unformatted: string } {
  const unformatted = unformatPhone(text)
  return { formatted: formatPhone(unformatted), unformatted }
}

export function isEmailValid(email = ''): ValidationResult {
  if (isBlank(email)) return invalid('Email is required')
  // Requires exactly one @, no whitespace, and a dot with text on both sides after the @.
  // "ada@example" fails for lack of the dot.
  if (!/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email)) {
    return invalid('Please enter a valid email address')
  }
  const domain = email.slice(email.indexOf('@') + 1).toLowerCase()
  const suggestion = MISSPELT_DOMAINS.get(domain)
  return suggestion ? invalid(`Did you mean @${suggestion}?`) : VALID
}

export function isPhoneValid(phone = ''): ValidationResult {
  if (isBlank(phone)) return invalid('Phone number is required')
  const digits = unformatPhone(phone)
  // A leading country code counts as a digit, so 15551234567 is refused here although formatPhone
  // accepts it.
  if (digits.length !== 10) return invalid('Phone number must be 10 digits')
  return /^[01]/.test(digits) ? invalid('Invalid area code') : VALID
}

export function isUsernameValid(username = ''): ValidationResult {
  if (isBlank(username)) return invalid('Username is required')
  if (username.length < 3) return invalid('Username must be at least 3 characters')
  if (username.length > 20) return invalid('Username must be less than 20 characters')
  if (!/^[A-Za-z0-9_-]+$/.test(username)) {
    return invalid('Username can only contain letters, numbers, underscores, and hyphens')
  }
  return VALID
}

export function isPasswordValid(password = ''): ValidationResult {
  // Only the blank test trims. The length below counts spaces as well.
  if (isBlank(password)) return invalid('Password is required')
  return password.length < 8 ? invalid('Password must be at least 8 characters') : VALID
}

export function isAttributeValid(
  attribute: string,
  value = '',
  optional = false,
): ValidationResult {
  // Must come before the lookup, or an optional email left empty would fail as required.
  if (optional && isBlank(value)) return VALID
  const validate = VALIDATORS.get(attribute.toLowerCase())
  if (validate) return validate(value)
  // Attributes without a validator, such as zip_code, only have to be filled in.
  if (!isBlank(value)) return VALID
  const isName = ['first_name', 'last_name', 'name'].includes(attribute.toLowerCase())
  return invalid(`${isName ? attribute.replace('_', ' ') : attribute} is required`)
}

/** Checks the fields that the strategy requires, then the ids that the request needs. */
export function isStrategyValid(
  request: StrategyRequest,
  identifiers: StrategyIdentifier[],
): ValidationResult {
  for (const { auth_identifier, label } of identifiers.filter(({ optional }) => !optional)) {
    if (!auth_identifier) return invalid('General')
    const { attribute } = auth_identifier
    // The attribute must match exactly, including case. One that wasn't submitted is treated like
    // an empty one.
    const value =
      request.attributes.find(candidate => candidate.attribute === attribute)?.value ?? ''
    // Checked ahead of isAttributeValid so that the message uses the label of the strategy.
    if (isBlank(value)) return invalid(`${label} is required`)
    const result = isAttributeValid(attribute, value)
    if (!result.valid) return result
  }
  if (!request.auth_strategy_id) return invalid('Authentication strategy is required')
  return request.device_id ? VALID : invalid('Device ID is required')
}

/** Checks the fields that the player filled in, except those that the strategy doesn't use. */
export function validateAllAttributes(
  attributes: PlayerAttribute[],
  identifiers: StrategyIdentifier[],
): ValidationResult {
  for (const { attribute, value } of attributes) {
    const identifier = identifiers.find(
      candidate => candidate.auth_identifier?.attribute === attribute,
    )
    if (!identifier) continue
    // An undefined optional flag falls back to false, so a required field submitted empty is
    // refused.
    const result = isAttributeValid(attribute, value, identifier.optional)
    if (!result.valid) return result
  }
  return VALID
}

/**
 * Whitespace of any kind counts as blank, including tabs and line breaks.
 */
function isBlank(text: string): boolean {
  return text.trim() === ''
}

function invalid(error: string): ValidationResult {
  return { valid: false, error }
}

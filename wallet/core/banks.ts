import { invalid, type Validation } from './cards'

/** Checksum weights of three digits each: the weighted sum of a routing number is a multiple of 10. */
const ROUTING_WEIGHTS = [3, 7, 1]

export function validateRoutingNumber(text: string): Validation {
  if (!/^\d{9}$/.test(text)) return invalid('Routing number must be 9 digits')
  const sum = [...text].reduce(
    (total, digit, index) => total + Number(digit) * (ROUTING_WEIGHTS[index % 3] ?? 0),
    0,
  )
  return sum % 10 === 0 ? { valid: true } : invalid('Routing number is not valid')
}

export function validateAccountNumber(text: string): Validation {
  return /^\d{4,17}$/.test(text) ? { valid: true } : invalid('Account number must be 4-17 digits')
}

export function validateACH(routing: string, account: string): Validation {
  const routingCheck = validateRoutingNumber(routing)
  return routingCheck.valid ? validateAccountNumber(account) : routingCheck
}

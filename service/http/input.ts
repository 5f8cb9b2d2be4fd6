import { Refusal } from '@quorvex/service/world'

/**
 * Records whose fields only the kind of a contest knows, and how it reads them. Whatever is missing, of
 * another type or too long is refused by name. What a route takes is declared: see `schemas.ts`.
 */
export type Input = Record<string, unknown>

const LONGEST_TEXT = 2_000

export function asInput(value: unknown): Input {
  if (typeof value === 'object' && value !== null && !Array.isArray(value)) return value as Input
  throw new Refusal(400, 'A JSON object is expected')
}

export function optionalText(input: Input, key: string, longest = LONGEST_TEXT) {
  const value = input[key]
  if (value === undefined || value === null) return undefined
  if (typeof value !== 'string') throw new Refusal(400, `"${key}" must be a text`)
  if (value.length > longest) throw new Refusal(400, `"${key}" is too long`)
  return value
}

export function text(input: Input, key: string, longest = LONGEST_TEXT): string {
  const value = optionalText(input, key, longest)?.trim()
  if (!value) throw new Refusal(400, `"${key}" is required`)
  return value
}

/** One of a few words. */
export function choice<Word extends string>(
  input: Input,
  key: string,
  words: readonly Word[],
): Word {
  const value = input[key]
  const chosen = words.find(word => word === value)
  if (chosen === undefined) throw new Refusal(400, `"${key}" must be one of: ${words.join(', ')}`)
  return chosen
}

/** Ids may come as texts or numbers; here they are texts. */
export function id(input: Input, key: string): string {
  const value = input[key]
  return text(typeof value === 'number' ? { [key]: String(value) } : input, key, 200)
}

export function optionalNumber(input: Input, key: string) {
  const sent = input[key]
  const value = typeof sent === 'string' ? sent.trim() : sent
  if (value === undefined || value === null || value === '') return undefined
  const number = typeof value === 'string' ? Number(value) : value
  if (typeof number !== 'number' || !Number.isFinite(number)) {
    throw new Refusal(400, `"${key}" must be a number`)
  }
  return number
}

export function number(input: Input, key: string): number {
  const value = optionalNumber(input, key)
  if (value === undefined) throw new Refusal(400, `"${key}" is required`)
  return value
}

export function flag(input: Input, key: string): boolean {
  const value = input[key]
  if (value === undefined || value === null) return false
  if (typeof value !== 'boolean') throw new Refusal(400, `"${key}" must be true or false`)
  return value
}

export function list(input: Input, key: string, longest = 1_000): unknown[] {
  const value = input[key]
  if (!Array.isArray(value)) throw new Refusal(400, `"${key}" must be a list`)
  if (value.length > longest) throw new Refusal(400, `"${key}" is too long`)
  return value
}

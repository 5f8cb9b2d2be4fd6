export type ExchangeState = Record<string, never>

export function noExchange(): ExchangeState {
  return {}
}

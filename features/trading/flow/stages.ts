/** The kind of order that was sent. */
export type FlowMode = 'buy' | 'sell' | 'challenge'

export type StatusText = { headline: string; detail: string }

type Stage = StatusText & { ms: number }

/** The steps shown after an order is sent. Each is shown for `ms`, however fast the service responds. */
export const STAGES: Record<FlowMode, Stage[]> = {
  buy: [
    { headline: 'Sending your order', detail: 'Handing it to the exchange.', ms: 700 },
    { headline: 'Order accepted', detail: 'It’s on the book.', ms: 650 },
    { headline: 'Looking for a match', detail: 'Checking the other side.', ms: 750 },
  ],
  sell: [
    { headline: 'Sending your sale', detail: 'Offering your contracts.', ms: 700 },
    { headline: 'Sale accepted', detail: 'It’s on the book.', ms: 650 },
    { headline: 'Looking for a buyer', detail: 'Checking who will take them.', ms: 750 },
  ],
  challenge: [
    { headline: 'Sending your challenge', detail: 'Handing it to them directly.', ms: 700 },
    { headline: 'Challenge sent', detail: 'Only they can take it.', ms: 650 },
  ],
}

/** Returns how many stages are over `ms` after the first one began. */
export function countFinishedStages(mode: FlowMode, ms: number): number {
  const isOver = (_: Stage, index: number, stages: Stage[]) =>
    stages.slice(0, index + 1).reduce((total, stage) => total + stage.ms, 0) <= ms
  return STAGES[mode].filter(isOver).length
}

/** Returns the text of a stage. The last stage stays until the outcome is known. */
export function stageAt(mode: FlowMode, step: number): StatusText {
  return STAGES[mode].reduce((last, stage, index) => (index <= step ? stage : last))
}

import { toast } from '@quorvex/ui'
import type { MoneyWrite } from './moneyWrite'

/** Tells that it went through to a player who doesn't wait for it any more, if they are still here. */
export async function tellDone<Trail, Answer>(
  kind: MoneyWrite<Trail, Answer>,
  answer: Answer,
  stillLasts: () => boolean,
) {
  const words = (await kind.tell?.(answer)) ?? kind.done
  if (stillLasts()) toast.success(words)
}

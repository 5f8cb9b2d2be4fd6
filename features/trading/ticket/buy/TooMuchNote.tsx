import { markedMoney } from '@quorvex/frame/balance'
import { Text } from '@quorvex/ui'

type TooMuchNoteProps = {
  available: number
  /** Stands before the amount. */
  mark: string
}

/** Says how much of a practice order could be had: such an order can't wait for the rest. */
export function TooMuchNote({ available, mark }: TooMuchNoteProps) {
  const most = available > 0 ? `Only ${markedMoney(available, mark)}` : 'Nothing'
  return (
    <Text variant="caption" color="warning" align="center">
      {`${most} can be taken at this price right now. Zelto Coin orders fill at once or not at all.`}
    </Text>
  )
}

import { type ConfirmOptions, useConfirm } from '@quorvex/frame'
import { Button, type ButtonProps } from '@quorvex/ui'

type ToolButtonProps = Omit<ButtonProps, 'onPress'> & {
  /** A confirmation to ask for first, if a press could end the contest for everybody. */
  confirmation?: Omit<ConfirmOptions, 'destructive'> | false
  onPress: () => void
}

/** A button for an organiser's tool. Its confirmation dialog closes when the button unmounts. */
export function ToolButton({ confirmation, onPress, ...button }: ToolButtonProps) {
  const confirm = useConfirm()
  const press = async () => {
    if (!confirmation || (await confirm({ ...confirmation, destructive: true }))) onPress()
  }
  return (
    <Button
      variant="secondary"
      style={{ alignSelf: 'flex-start' }}
      {...button}
      onPress={() => void press()}
    />
  )
}

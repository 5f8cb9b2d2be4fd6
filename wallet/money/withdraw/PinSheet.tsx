import { Sheet } from '@quorvex/ui'
import { PIN_TITLE, PinForm, type PinFormProps } from './PinForm'

type PinSheetProps = Omit<PinFormProps, 'onCancel'> & { visible: boolean; onClose: () => void }

/** Asks for the PIN over any page. Each opening starts empty. */
export function PinSheet({ visible, onClose, ...form }: PinSheetProps) {
  return (
    <Sheet visible={visible} onClose={onClose} title={PIN_TITLE} size="compact">
      {visible && <PinForm anyCharacters {...form} onCancel={onClose} />}
    </Sheet>
  )
}

/*
 * Opens sheets in several sizes, a confirm dialog and toasts from buttons on the page. One state
 * value names the overlay that is open, and each overlay compares itself with it, so two can't be
 * open together. The contents of a sheet include a small form with its own state and the same
 * toast buttons as the page.
 */
import { Button, ConfirmDialog, Field, Sheet, Text, Toggle, toast, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { View } from 'react-native'
import { Row, Specimen } from './Specimen'

/**
 * The literal types also make up the type of the state below, so a size added here gets a button
 * and a sheet, and is accepted as a state value.
 */
const SIZES = ['compact', 'default', 'tall'] as const

export function Overlays() {
  // Null means that everything is closed. "confirm" shares this state with the sizes, so no size
  // may have that name.
  const [openSheet, setOpenSheet] = useState<(typeof SIZES)[number] | 'confirm' | null>(null)
  const close = () => setOpenSheet(null)
  // The sheets stay in the tree and are switched by their visible prop. The tall one doesn't
  // scroll, so its content has to fill the height and set its own side padding; for the other
  // sizes the spread value is false, which adds no props.
  return (
    <>
      <Specimen name="Sheet and confirm dialog">
        <Row>
          {SIZES.map(size => (
            <Button
              key={size}
              title={`Sheet, ${size}`}
              variant="outline"
              onPress={() => setOpenSheet(size)}
            />
          ))}
          <Button title="Confirm" variant="outline" onPress={() => setOpenSheet('confirm')} />
        </Row>
      </Specimen>
      <Specimen name="Toast">
        <Toasts />
      </Specimen>
      {SIZES.map(size => (
        <Sheet
          key={size}
          visible={openSheet === size}
          onClose={close}
          title={`A ${size} sheet`}
          subtitle="Escape, the backdrop and Close each close it"
          size={size}
          scrollable={size !== 'tall'}
          footer={<Button title="Done" fullWidth onPress={close} />}
        >
          <VStack {...(size === 'tall' && { flex: 1, paddingX: 'lg' })}>
            <Note />
            <Text color="textSecondary">Typed text stays when the window changes its shape.</Text>
            <Toasts />
            {size === 'tall' && <View testID="tall-body" style={{ flex: 1 }} />}
          </VStack>
        </Sheet>
      ))}
      <ConfirmDialog
        visible={openSheet === 'confirm'}
        title="Cancel this order?"
        message="Your stake comes back at once."
        confirmLabel="Cancel order"
        cancelLabel="Keep it"
        destructive
        onConfirm={close}
        onCancel={close}
      />
    </>
  )
}

/**
 * Keeps the text and the toggle inside the sheet's content, so they last as long as this component
 * stays mounted. If a sheet changed its tree around it when the window is resized, the typed text
 * would be lost. Each sheet has its own note.
 */
function Note() {
  const [note, setNote] = useState('')
  const [isKept, setIsKept] = useState(false)
  return (
    <>
      <Field label="Note" value={note} onChangeText={setNote} />
      <Toggle label="Keep it" value={isKept} onChange={setIsKept} />
    </>
  )
}

/**
 * Used on the page and inside the sheets, so that a toast can also be raised while a sheet is
 * open. The action of the last one raises a second toast from the first.
 */
function Toasts() {
  return (
    <Row>
      <Button title="Success" size="sm" onPress={() => toast.success('Order placed')} />
      <Button title="Warning" size="sm" onPress={() => toast.warning('Odds have moved')} />
      <Button title="Error" size="sm" onPress={() => toast.error('Couldn’t sign you in')} />
      <Button
        title="With action"
        size="sm"
        onPress={() =>
          toast.info('Filled · Harbor to win', {
            action: { label: 'View', onPress: () => toast.success('Opened') },
          })
        }
      />
    </Row>
  )
}

/*
 * Shows text fields, a stake field, fields driven by a keypad, and image uploaders. The plain
 * fields hold their own text, while the other groups are small components that keep their values
 * in local state and pass them back down. Splitting them up means that typing in one group doesn't
 * render the others again.
 */
import { Field, ImageUploader, Keypad, Text, type UploadedImage } from '@quorvex/ui'
import { useState } from 'react'
import { Specimen } from './Specimen'
import { doNothing, PICTURE } from './samples'

/**
 * Lets an uploader start out filled without any upload. The width and height repeat the 320 by 180
 * view box of PICTURE, so change them together.
 */
const UPLOADED: UploadedImage = { url: PICTURE, public_id: '', width: 320, height: 180, bytes: 0 }

export function Fields() {
  return (
    <>
      <Specimen name="Field">
        <Field label="Name" placeholder="First name" hint="As on your card" />
        <Field label="Username" defaultValue="abc" error="That username is taken." />
      </Specimen>
      <Stake />
      <KeypadFields />
      <Specimen name="Keypad, whole numbers and disabled">
        <Keypad onChange={doNothing} allowDecimal={false} disabled />
      </Specimen>
      <Pictures />
    </>
  )
}

function Stake() {
  // The stake is kept as text, because that is what the field edits; a quick amount arrives as a
  // number and replaces the whole text, so 12.5 becomes "12.5". The maximum of 100 and the balance
  // in the hint are separate literals that have to agree.
  const [stake, setStake] = useState('20')
  return (
    <Specimen name="Field, stake">
      <Field
        label="Stake"
        variant="stake"
        prefix={<Text color="textSecondary">$</Text>}
        value={stake}
        onChangeText={setStake}
        quickAmounts={[10, { amount: 12.5, label: 'Half' }]}
        maxAmount={100}
        onQuickAmount={amount => setStake(String(amount))}
        hint="You have $100.00"
      />
    </Specimen>
  )
}

/** Two fields that share one keypad, as in an order ticket. */
function KeypadFields() {
  // The keys serve as labels, as React keys and as the way to find a value, so a new field needs
  // an entry here and in the list of labels below.
  const [values, setValues] = useState({ Price: '54', Line: '' })
  // Names the field that the keypad edits. Null means that none is selected, which removes the
  // keypad; Done sets it, and selecting a field brings the keypad back. Only Line accepts a
  // negative number.
  const [selected, setSelected] = useState<keyof typeof values | null>('Price')
  return (
    <Specimen name="Fields with a keypad">
      {(['Price', 'Line'] as const).map(label => (
        <Field
          key={label}
          label={label}
          variant="number"
          placeholder="0"
          value={values[label]}
          virtual={{ selected: label === selected, onSelect: () => setSelected(label) }}
        />
      ))}
      {selected && (
        <Keypad
          value={values[selected]}
          onChange={value => setValues({ ...values, [selected]: value })}
          allowNegative={selected === 'Line'}
          onDone={() => setSelected(null)}
        />
      )}
    </Specimen>
  )
}

function Pictures() {
  // The first uploader starts empty and the second starts filled, so both states can be seen
  // without uploading. Null stands for no picture.
  const [image, setImage] = useState<UploadedImage | null>(null)
  const [screenshot, setScreenshot] = useState<UploadedImage | null>(UPLOADED)
  return (
    <Specimen name="Image uploader">
      <ImageUploader
        label="Picture"
        hint="A wide one looks best."
        publicId="gallery"
        value={image}
        onChange={setImage}
        testID="picture"
      />
      <ImageUploader
        label="Screenshot, uncropped"
        publicId="gallery"
        aspect="square"
        crop={false}
        value={screenshot}
        onChange={setScreenshot}
      />
      <ImageUploader label="Disabled" publicId="gallery" onChange={doNothing} disabled />
    </Specimen>
  )
}

/*
 * Gathers the input components on one page, with their values held in the state of a single
 * parent. Some controls share a value on purpose: a change in one shows up in the others at the
 * next render. The swipe controls sit in a component of their own, which counts confirmations and
 * imitates a short wait.
 */
import {
  Field,
  HScroller,
  ImageUploader,
  Keypad,
  OptionPicker,
  SegmentedControl,
  SwipeToConfirm,
  Text,
  type UploadedImage,
} from '@quorvex/ui'
import { useState } from 'react'
import { Specimen } from './Specimen'

const TABS = ['Games', 'Futures', 'Parlays', 'History', 'Rules', 'Groups', 'Friends', 'Archive']

export function Inputs() {
  const [name, setName] = useState('')
  // Three controls use this text: the stake field, the price field and the keypad. A key pressed
  // on the keypad therefore changes both fields, and a quick amount also changes what the keypad
  // starts from.
  const [stake, setStake] = useState('20')
  // Both segmented controls read and write this tab. The first offers just Games, Futures and
  // Parlays, so after a choice such as Rules in the second, its value matches none of its options.
  const [tab, setTab] = useState('Games')
  // Has to equal the value of one of the picker's options for that option to start out selected.
  const [reason, setReason] = useState('friend')
  const [image, setImage] = useState<UploadedImage | null>(null)
  // Value and label are the same text, so a tab's name is also what the state stores. The shorter
  // control adds counts of 0, 4 and 8, which includes the case of a zero count.
  const options = TABS.map(label => ({ value: label, label }))
  return (
    <>
      <Field label="Name" placeholder="First name" value={name} onChangeText={setName} />
      <Field label="With an error" value="abc" error="That username is taken." />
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
      <Field
        label="Price"
        variant="number"
        virtual={{ selected: true, onSelect: () => undefined }}
        value={stake}
      />
      <Keypad value={stake} onChange={setStake} allowNegative onDone={() => undefined} />
      <Specimen name="Segmented control">
        <SegmentedControl
          options={options.slice(0, 3).map((option, index) => ({ ...option, count: index * 4 }))}
          value={tab}
          onChange={setTab}
        />
        <SegmentedControl options={options} value={tab} onChange={setTab} />
      </Specimen>
      <Specimen name="Scroller">
        <HScroller testID="scroller">
          {Array.from({ length: 40 }, (_, index) => (
            <Text key={index}>{`Item ${index + 1}`}</Text>
          ))}
        </HScroller>
      </Specimen>
      <OptionPicker
        label="How did you find us?"
        value={reason}
        onChange={setReason}
        options={[
          { value: 'friend', label: 'A friend', description: 'Someone told me' },
          { value: 'search', label: 'Search' },
        ]}
      />
      <ImageUploader
        label="Picture"
        hint="A square one looks best."
        publicId="gallery"
        value={image}
        onChange={setImage}
      />
      <Swipe />
    </>
  )
}

/** The first order fails: the control has to come back. */
function Swipe() {
  const [sent, setSent] = useState(0)
  const [isSending, setIsSending] = useState(false)
  // Counts the confirmation, then turns loading on and, after 800 milliseconds, off again. The
  // control sees loading go from false to true and back, as it would around a real request, and
  // can then be swiped again.
  const send = () => {
    // Adds to the count of the render in which this function was made, so a confirmation after the
    // next render starts from the new number: 0 becomes 1, then 2. The caption above the control
    // shows it.
    setSent(sent + 1)
    setIsSending(true)
    setTimeout(() => setIsSending(false), 800)
  }
  return (
    <Specimen name={`Sent ${sent} times`}>
      <SwipeToConfirm
        testID="swipe"
        label="Swipe to place order"
        loading={isSending}
        onConfirm={send}
      />
      <SwipeToConfirm label="Swipe to sell" tone="destructive" onConfirm={() => undefined} />
      <SwipeToConfirm label="Enter an amount" disabled onConfirm={() => undefined} />
    </Specimen>
  )
}

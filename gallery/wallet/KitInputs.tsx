/*
 * Puts the wallet kit's inputs on one scrolling page, with the chosen values in local state. The
 * keyboard provider surrounds both the inputs and the renderer of the custom keyboard, which is
 * how a field for odds and a keyboard drawn elsewhere in the tree can work together.
 */
import {
  CustomKeyboardRenderer,
  DatePicker,
  Dropdown,
  ImageUploader,
  KeyboardAwareScrollView,
  KeyboardManagerProvider,
  SearchBox,
  TextInput,
  toast,
  View,
} from '@quorvex/wallet/kit'
import { useState } from 'react'

/**
 * The values run from 0 to 24, so League 1 has the value 0. Test a choice against undefined, not
 * for truthiness, or the first league counts as no choice.
 */
const LEAGUES = Array.from({ length: 25 }, (_, index) => ({
  value: index,
  label: `League ${index + 1}`,
}))

/** All input components of `wallet/kit`. */
export function KitInputs() {
  const [odds, setOdds] = useState('')
  const [league, setLeague] = useState<number>()
  // The day and the time picker share this one date, so a choice in either shows in both.
  // Undefined means that nothing is chosen yet.
  const [day, setDay] = useState<Date>()
  const [picture, setPicture] = useState<string>()
  // The keyboard renderer stands after the scroll view, not inside it, so it doesn't scroll away
  // with the fields. The bottom padding of 280 lets the last inputs be scrolled well above the
  // lower edge. When an upload ends without an image, the picture goes back to undefined.
  return (
    <KeyboardManagerProvider>
      <KeyboardAwareScrollView contentContainerStyle={{ padding: 16, paddingBottom: 280 }}>
        <View gap="md">
          <TextInput label="Name" helperText="As on your bank account" fullWidth />
          <TextInput label="ZIP code" error="Enter your ZIP code." size="sm" fullWidth />
          <TextInput label="Can’t be changed" value="Fixed" size="lg" disabled fullWidth />
          <TextInput
            label="Odds"
            customKeyboard="odds"
            value={odds}
            onChangeText={setOdds}
            fullWidth
          />
          <SearchBox onSearch={text => toast.info(`Searched for “${text}”`)} />
          <Dropdown
            label="League"
            options={LEAGUES}
            value={league}
            onSelect={setLeague}
            searchable
            paginated
            fullWidth
          />
          <DatePicker label="Day" value={day} onChange={setDay} helperText="Any day will do" />
          <DatePicker label="Time" mode="time" value={day} onChange={setDay} error="Too late" />
          <ImageUploader
            label="Picture"
            publicId="gallery"
            circular
            imageUrl={picture}
            onFinishUpload={image => setPicture(image?.url)}
          />
        </View>
      </KeyboardAwareScrollView>
      <CustomKeyboardRenderer />
    </KeyboardManagerProvider>
  )
}

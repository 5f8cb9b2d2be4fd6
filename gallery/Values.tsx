/*
 * Shows how amounts and dates are formatted, and how the library's animations run. The sample
 * times are fixed when the module loads, and the lists of sizes, tones and formats each produce
 * one example per entry. The moving examples at the end have buttons, because their animation
 * depends on a change of value or on a new mount.
 */
import {
  Button,
  Countdown,
  DateText,
  FadeInUp,
  LivePulse,
  MoneyText,
  PressScale,
  Pulse,
  Text,
  useTheme,
  ValueFlash,
} from '@quorvex/ui'
import { useState } from 'react'
import { Pressable } from 'react-native'
import { Row, Specimen } from './Specimen'

/**
 * Months count from 0, so 8 is September: this is 13 September 2026 at 15:07 in the device's time
 * zone.
 */
const KICKOFF = new Date(2026, 8, 13, 15, 7)
/**
 * 65 seconds after loading, so the countdown soon passes from above a minute to below it. It is
 * set outside the component because a value computed while rendering would move ahead with each
 * render.
 */
const SOON = Date.now() + 65_000
/**
 * 90,000,000 milliseconds are 25 hours, so this countdown starts with more than a full day left.
 */
const TOMORROW = Date.now() + 90_000_000

/**
 * Without "as const" these lists would be typed as plain strings, and the props that take their
 * entries would lose the check against the allowed names.
 */
const SIZES = ['numSm', 'num', 'numLg'] as const
const TONES = ['neutral', 'auto', 'positive', 'negative', 'secondary'] as const
const FORMATS = ['day', 'dayYear', 'date', 'dateYear', 'time', 'dayTime', 'full'] as const

/** Money, dates and animations. */
export function Values() {
  const { colors } = useTheme().theme
  // The amounts are chosen for their edges: a negative one in each tone, a positive one with its
  // sign, a large one in compact form and a whole one without cents. MoneyText without an amount
  // and DateText with null show how a missing value looks.
  return (
    <>
      <Specimen name="Money, by size and currency">
        {(['USD', 'P', 'Z'] as const).map(currency => (
          <Row key={currency}>
            {SIZES.map(size => (
              <MoneyText key={size} amount={1234.5} size={size} currency={currency} />
            ))}
          </Row>
        ))}
      </Specimen>
      <Specimen name="Money, by tone and format">
        <Row>
          {TONES.map(tone => (
            <MoneyText key={tone} amount={-1234.5} tone={tone} />
          ))}
          <MoneyText amount={84.2} tone="auto" showSign />
          <MoneyText amount={12345} compact />
          <MoneyText amount={12} hideZeroCents />
          <MoneyText />
        </Row>
      </Specimen>
      <Specimen name="Dates">
        <Row>
          {FORMATS.map(format => (
            <DateText key={format} value={KICKOFF} format={format} />
          ))}
          <DateText value={null} />
        </Row>
      </Specimen>
      <Specimen name="Countdown">
        <Row>
          <Countdown to={SOON} prefix="Closes in" />
          <Countdown to={TOMORROW} />
          <Countdown to={KICKOFF.getTime() - TOMORROW} />
        </Row>
      </Specimen>
      <Specimen name="Motion">
        <Row>
          <LivePulse color={colors.live} />
          <Pulse>
            <Text>Loading</Text>
          </Pulse>
          <Pressable role="button">
            {({ pressed }) => (
              <PressScale pressed={pressed}>
                <Text color="link">Shrinks while pressed</Text>
              </PressScale>
            )}
          </Pressable>
          <FlashingPrice />
        </Row>
        <Arrival />
      </Specimen>
    </>
  )
}

function FlashingPrice() {
  const [cents, setCents] = useState(41)
  const [direction, setDirection] = useState<'up' | 'down'>('up')
  // Sets the direction and the price in one handler, so React renders them together and ValueFlash
  // gets the new value with its matching direction. From 41, Up gives 42 and Down gives 40.
  const move = (next: 'up' | 'down') => {
    setDirection(next)
    setCents(cents + (next === 'up' ? 1 : -1))
  }
  return (
    <Row>
      <ValueFlash value={cents} direction={direction}>
        <Text variant="num">{`${cents}¢`}</Text>
      </ValueFlash>
      <Button title="Up" size="sm" variant="outline" onPress={() => move('up')} />
      <Button title="Down" size="sm" variant="outline" onPress={() => move('down')} />
    </Row>
  )
}

function Arrival() {
  // Serves as the key of FadeInUp. Going from 0 to 1 makes React discard the old element and mount
  // a new one, which plays the entrance again; without the key, a press would change nothing
  // visible.
  const [arrivals, setArrivals] = useState(0)
  return (
    <Row>
      <Button
        title="Let it arrive"
        size="sm"
        variant="outline"
        onPress={() => setArrivals(arrivals + 1)}
      />
      <FadeInUp key={arrivals} distance={24}>
        <Text>Rises into its place</Text>
      </FadeInUp>
    </Row>
  )
}

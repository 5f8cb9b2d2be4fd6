import {
  CATEGORY_KEYS,
  type ColorRole,
  DateText,
  Icon,
  IconTile,
  LivePulse,
  Logo,
  LogoTile,
  MoneyText,
  radius,
  Text,
  type TypographyKey,
  typography,
  useTheme,
  ValueFlash,
} from '@quorvex/ui'
import { useState } from 'react'
import { Pressable, View } from 'react-native'
import { Row, Specimen } from './Specimen'

export function Foundations() {
  const { theme } = useTheme()
  return (
    <>
      <Specimen name="Brand">
        <Row>
          <Logo size={28} />
          <Logo size={64} />
          <LogoTile />
        </Row>
      </Specimen>
      <Specimen name="Colours">
        <Row>
          {(Object.keys(theme.colors) as ColorRole[]).map(role => (
            <View key={role} style={{ width: 96, gap: 4 }}>
              <View
                style={{
                  height: 40,
                  borderRadius: radius.sm,
                  borderWidth: 1,
                  borderColor: theme.colors.border,
                  backgroundColor: theme.colors[role],
                }}
              />
              <Text variant="caption" numberOfLines={1}>
                {role}
              </Text>
            </View>
          ))}
        </Row>
      </Specimen>
      <Specimen name="Type">
        {(Object.keys(typography) as TypographyKey[]).map(variant => (
          <Text key={variant} variant={variant}>
            {`${variant} · Kickoff at 3:07 PM, $1,234.50`}
          </Text>
        ))}
      </Specimen>
      <Specimen name="Categories">
        <Row>
          {CATEGORY_KEYS.map(key => (
            <Icon key={key} name={key} color={theme.cat[key].base} size={28} />
          ))}
          {CATEGORY_KEYS.map(key => (
            <IconTile
              key={`${key}-tile`}
              name={key}
              color={theme.cat[key].base}
              background={theme.cat[key].tint}
            />
          ))}
        </Row>
      </Specimen>
      <Specimen name="Values">
        <Row>
          <MoneyText amount={1234.5} size="numLg" />
          <MoneyText amount={-1234.5} tone="auto" />
          <MoneyText amount={12345} compact />
          <MoneyText amount={25} currency="Z" />
          <MoneyText amount={-3} currency="P" size="numSm" />
          <DateText value={new Date(2026, 8, 13, 15, 7)} />
          <LivePulse color={theme.colors.live} />
          <FlashingPrice />
        </Row>
      </Specimen>
    </>
  )
}

function FlashingPrice() {
  const [price, setPrice] = useState(41)
  return (
    <Pressable role="button" onPress={() => setPrice(price + 1)}>
      <ValueFlash value={price} direction="up">
        <Text variant="num">{`${price}¢, press to raise`}</Text>
      </ValueFlash>
    </Pressable>
  )
}

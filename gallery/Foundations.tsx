/*
 * Displays the basic parts of the design system: logos, colours, elevations, text styles, icons
 * and category tiles. Most of the lists are read from the theme and the library's own tables, so
 * an entry added there turns up here without an edit. Colours come from the current theme, so the
 * page follows a change between light and dark.
 */
import {
  Box,
  CATEGORY_KEYS,
  type ColorRole,
  elevation,
  Icon,
  type IconName,
  IconTile,
  Logo,
  LogoTile,
  radius,
  Text,
  type TypographyKey,
  typography,
  useTheme,
} from '@quorvex/ui'
import { outlineGlyphs } from '@quorvex/ui/pictures/outlineGlyphs'
import { View } from 'react-native'
import { Row, Specimen } from './Specimen'

export function Foundations() {
  const { theme } = useTheme()
  // Object.keys is typed as a list of plain strings, hence the casts to the key types. They hold
  // as long as those objects have no keys beyond their types. The icons are listed from the
  // outline glyphs, so a name without an entry there is missing from that list. Each category
  // appears twice, as a bare icon in its base colour and as a tile on its tint.
  return (
    <>
      <Specimen name="Brand">
        <Row>
          <Logo size={28} />
          <Logo size={64} color="brand" />
          <LogoTile />
        </Row>
      </Specimen>
      <Specimen name="Colours">
        <Row>
          {(Object.keys(theme.colors) as ColorRole[]).map(role => (
            <Swatch key={role} role={role} />
          ))}
        </Row>
      </Specimen>
      <Specimen name="Surfaces by height">
        <Row>
          {[0, 1, 2].map(level => (
            <Box key={level} padding="lg" radius="lg" style={elevation(theme, level)}>
              <Text>{`Level ${level}`}</Text>
            </Box>
          ))}
          <Box padding="lg" radius="lg" background="surfaceMuted" bordered>
            <Text>A bordered box</Text>
          </Box>
        </Row>
      </Specimen>
      <Specimen name="Type">
        {(Object.keys(typography) as TypographyKey[]).map(variant => (
          <Text key={variant} variant={variant}>
            {`${variant} · Kickoff at 3:07 PM, $1,234.50`}
          </Text>
        ))}
        <Text bold>body, bold</Text>
      </Specimen>
      <Specimen name="Icons">
        <Row>
          {(Object.keys(outlineGlyphs) as IconName[]).map(name => (
            <Icon key={name} name={name} />
          ))}
        </Row>
      </Specimen>
      <Specimen name="Categories">
        <Row>
          {CATEGORY_KEYS.map(key => (
            <Icon key={key} name={key} color={theme.cat[key].base} size={28} />
          ))}
        </Row>
        <Row>
          {CATEGORY_KEYS.map(key => (
            <IconTile
              key={key}
              name={key}
              color={theme.cat[key].base}
              background={theme.cat[key].tint}
            />
          ))}
          <IconTile name="trophy" size={56} background={theme.colors.surfaceMuted} />
        </Row>
      </Specimen>
    </>
  )
}

/**
 * Takes a role and not a colour value, so that one prop gives both the fill and the caption, and
 * looks the colour up in the current theme.
 */
function Swatch({ role }: { role: ColorRole }) {
  const { colors } = useTheme().theme
  // The border keeps a swatch visible when its role has the same colour as the page behind it. The
  // fixed width and the single line of caption keep the swatches aligned, however long a role's
  // name is.
  return (
    <View style={{ width: 96, gap: 4 }}>
      <View
        style={{
          height: 40,
          borderRadius: radius.sm,
          borderWidth: 1,
          borderColor: colors.border,
          backgroundColor: colors[role],
        }}
      />
      <Text variant="caption" numberOfLines={1}>
        {role}
      </Text>
    </View>
  )
}

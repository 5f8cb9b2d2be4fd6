/*
 * Lays out one athlete of a market: picture, name and details on the left, the two prices on the
 * right. With a link, the left part is pressable and has a chevron; without one it is a plain
 * view. The prices are separate PropCells outside the link, so tapping one calls onSelect instead
 * of opening the page. Widths are set so that the prices move to a second line when the text is
 * large or the row narrow.
 */
import type { BoardCell, PlayerPropRow } from '@quorvex/exchange/games'
import { Avatar, HStack, Icon, Text, VStack } from '@quorvex/ui'
import { type Href, Link } from 'expo-router'
import { Pressable, useWindowDimensions, View } from 'react-native'
import { CompetitorName } from '../../cards/CompetitorName'
import { PropCell } from './PropCell'

/**
 * In a row that may wrap, alignContent is what places the lines vertically, so a single line stays
 * in the middle of minHeight.
 */
const ROW_STYLE = { minHeight: 52, flexWrap: 'wrap', alignContent: 'center' } as const

/** The name keeps this width on narrow phones, and the prices shrink instead. */
const NAME_STYLE = { flex: 1, minWidth: 134 }

/** Prices that don't fit beside the name wrap below it. */
const PRICES_STYLE = { flexGrow: 1, maxWidth: 160 }
/**
 * The room both prices ask for together at normal text size. It grows with the font scale: at 1.25
 * it is 140, and at 1.5 it would be 168, which maxWidth limits to 160.
 */
const PRICES_WIDTH = 112

type AthleteRowProps = {
  athlete: PlayerPropRow
  teamAbbr: string | undefined
  onSelect: (cell: BoardCell) => void
  /** The market's page, with this athlete selected. */
  href: Href | undefined
}

/** An athlete with the prices for "over" and "under" their line. */
export function AthleteRow({ athlete, teamAbbr, onSelect, href }: AthleteRowProps) {
  const { fontScale } = useWindowDimensions()
  const { name, position, image, jerseyNumber, over, under } = athlete
  // Compares the jersey number with an empty text instead of testing its truth, so that 0 is kept.
  // A position "G", number 0 and no team give "G · #0".
  const details = [position, (jerseyNumber ?? '') !== '' && `#${jerseyNumber}`, teamAbbr].filter(
    Boolean,
  )
  // Built once for both branches below, so the linked and the plain row look alike apart from the
  // chevron.
  const athleteInfo = (
    <HStack gap="sm">
      <Avatar uri={image} name={name} size={32} />
      <VStack gap="none" flex={1}>
        <CompetitorName>{name || 'Player'}</CompetitorName>
        {details.length > 0 && (
          <Text variant="caption" color="textSecondary" numberOfLines={2}>
            {details.join(' · ')}
          </Text>
        )}
      </VStack>
      {href && <Icon name="chevron-right" size={16} color="textTertiary" />}
    </HStack>
  )
  return (
    <HStack gap="sm" style={ROW_STYLE}>
      {href ? (
        <Link asChild push href={href}>
          <Pressable aria-label={`${name} market`} style={NAME_STYLE}>
            {athleteInfo}
          </Pressable>
        </Link>
      ) : (
        <View style={NAME_STYLE}>{athleteInfo}</View>
      )}
      <HStack gap="sm" style={[PRICES_STYLE, { flexBasis: PRICES_WIDTH * fontScale }]}>
        <PropCell cell={over} onPress={onSelect} />
        <PropCell cell={under} onPress={onSelect} />
      </HStack>
    </HStack>
  )
}

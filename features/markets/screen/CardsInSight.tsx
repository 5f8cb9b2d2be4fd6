import { useWindowDimensions, View } from 'react-native'
import { type Entry, renderEntry } from './BoardEntry'

type CardsInSightProps = { entries: Entry[]; columns: number }

/** The cards begin lower than this, and are higher: too many are drawn rather than too few. */
const CARDS_TOP = 340
const LOWEST_FUTURE = 300
const LOWEST_CARD = 190

/** The top of the list as the first page shows it. */
export function CardsInSight({ entries, columns }: CardsInSightProps) {
  const { height } = useWindowDimensions()
  return (
    <View style={{ flexDirection: 'row', flexWrap: 'wrap' }}>
      {entries.slice(0, countInSight(entries, columns, height)).map(item => (
        <View key={item.id} style={{ width: `${100 / columns}%` }}>
          {renderEntry({ item })}
        </View>
      ))}
    </View>
  )
}

function countInSight(entries: Entry[], columns: number, height: number): number {
  let count = 0
  for (let top = CARDS_TOP; top < height && count < entries.length; count += columns) {
    top += entries[count]?.kind === 'future' ? LOWEST_FUTURE : LOWEST_CARD
  }
  return count
}

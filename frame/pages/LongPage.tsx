import { AboveKeyboard } from '@quorvex/platform/AboveKeyboard'
import { ContentContainer, LongList, PressCover } from '@quorvex/ui'
import { type ComponentProps, type ReactElement, useState } from 'react'
import { View } from 'react-native'
import { PauseWhenCovered } from './PauseWhenCovered'

type LongPageProps = Omit<
  ComponentProps<typeof LongList<ReactElement>>,
  'data' | 'renderItem' | 'keyExtractor' | 'ListHeaderComponent'
> & {
  header?: ReactElement
  /** Each row needs a key, and a margin of its own to the row above. */
  rows: ReactElement[]
}

/** A page for hundreds of rows of different kinds. Only the rows near the viewport are rendered. */
export function LongPage({ header, rows, ...list }: LongPageProps) {
  const [headerHeight, setHeaderHeight] = useState(0)
  const keys = rows.map(({ key }) => key)
  return (
    <AboveKeyboard offset={0} style={{ flex: 1 }}>
      <PauseWhenCovered>
        <LongList
          {...list}
          data={rows}
          keyExtractor={({ key }) => String(key)}
          ListHeaderComponent={
            <View onLayout={({ nativeEvent }) => setHeaderHeight(nativeEvent.layout.height)}>
              {header}
            </View>
          }
          renderItem={({ item, index }) => (
            <ContentContainer width="wide">
              {/* What is above a row can move it, and some rows have buttons that pay or delete at once. */}
              <PressCover content={[headerHeight, ...keys.slice(0, index)].join()}>
                {item}
              </PressCover>
            </ContentContainer>
          )}
        />
      </PauseWhenCovered>
    </AboveKeyboard>
  )
}

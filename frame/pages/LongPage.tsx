import { AboveKeyboard } from '@quorvex/platform/AboveKeyboard'
import { ContentContainer, LongList, usePressCover } from '@quorvex/ui'
import type { ComponentProps, ReactElement } from 'react'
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
  // Whatever appears or disappears moves the rows below it, and some have buttons that pay or delete at once.
  const { cover, pressCover } = usePressCover(rows.map(({ key }) => key).join())
  return (
    <AboveKeyboard offset={0} style={{ flex: 1 }}>
      <PauseWhenCovered>
        <LongList
          {...list}
          data={rows}
          keyExtractor={({ key }) => String(key)}
          ListHeaderComponent={<View onLayout={cover}>{header}</View>}
          renderItem={({ item }) => (
            <ContentContainer width="wide">
              {item}
              {pressCover}
            </ContentContainer>
          )}
        />
      </PauseWhenCovered>
    </AboveKeyboard>
  )
}

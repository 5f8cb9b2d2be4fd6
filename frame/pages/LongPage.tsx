import { AboveKeyboard } from '@quorvex/platform/AboveKeyboard'
import { ContentContainer, LongList, PressCover } from '@quorvex/ui'
import {
  type ComponentProps,
  createContext,
  type ReactElement,
  type ReactNode,
  useContext,
  useState,
} from 'react'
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

/** The height of the page's header, above all rows. */
const HeaderHeight = createContext(0)

/** A smaller change of the header's height doesn't move another button under the finger. */
const MIN_MOVE = 8

/** A page for hundreds of rows of different kinds. Only the rows near the viewport are rendered. */
export function LongPage({ header, rows, ...list }: LongPageProps) {
  const [headerHeight, setHeaderHeight] = useState(0)
  return (
    <AboveKeyboard offset={0} style={{ flex: 1 }}>
      <PauseWhenCovered>
        <LongList
          {...list}
          data={rows}
          keyExtractor={({ key }) => String(key)}
          ListHeaderComponent={
            <View
              onLayout={({ nativeEvent: { layout } }) => {
                if (Math.abs(layout.height - headerHeight) >= MIN_MOVE)
                  setHeaderHeight(layout.height)
              }}
            >
              {header}
            </View>
          }
          renderItem={({ item }) => (
            <ContentContainer width="wide">
              <HeaderHeight value={headerHeight}>{item}</HeaderHeight>
            </ContentContainer>
          )}
        />
      </PauseWhenCovered>
    </AboveKeyboard>
  )
}

type CoveredRowProps = {
  /** Changes when something may have appeared or disappeared in this row or in one above. */
  content: string
  children: ReactNode
}

/**
 * For rows of a `LongPage` in which a single press pays or deletes. Ignores presses just after the row has
 * appeared, moved or changed.
 */
export function CoveredRow({ content, children }: CoveredRowProps) {
  return (
    <PressCover content={`${useContext(HeaderHeight)} ${content}`} startsCovered>
      {children}
    </PressCover>
  )
}

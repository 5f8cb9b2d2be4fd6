import { AboveKeyboard } from '@quorvex/platform/AboveKeyboard'
import { ContentContainer, LongList } from '@quorvex/ui'
import type { ComponentProps, ReactElement } from 'react'
import { RestingList } from './RestingList'

type LongPageProps = Omit<
  ComponentProps<typeof LongList<ReactElement>>,
  'data' | 'renderItem' | 'keyExtractor'
> & {
  /** Each has a key, and keeps its own distance from the one above. */
  rows: ReactElement[]
}

/** A page that may hold hundreds of things of different kinds: only the rows near the screen are drawn. */
export function LongPage({ rows, ...list }: LongPageProps) {
  return (
    <AboveKeyboard offset={0} style={{ flex: 1 }}>
      <RestingList>
        <LongList
          {...list}
          data={rows}
          keyExtractor={({ key }) => String(key)}
          renderItem={({ item }) => <ContentContainer width="wide">{item}</ContentContainer>}
        />
      </RestingList>
    </AboveKeyboard>
  )
}

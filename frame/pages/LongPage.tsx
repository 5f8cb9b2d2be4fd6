import { AboveKeyboard } from '@quorvex/platform/AboveKeyboard'
import { ContentContainer, LongList } from '@quorvex/ui'
import type { ComponentProps, ReactElement } from 'react'
import { PauseWhenCovered } from './PauseWhenCovered'

type LongPageProps = Omit<
  ComponentProps<typeof LongList<ReactElement>>,
  'data' | 'renderItem' | 'keyExtractor'
> & {
  /** Each row needs a key, and a margin of its own to the row above. */
  rows: ReactElement[]
}

/** A page for hundreds of rows of different kinds. Only the rows near the viewport are rendered. */
export function LongPage({ rows, ...list }: LongPageProps) {
  return (
    <AboveKeyboard offset={0} style={{ flex: 1 }}>
      <PauseWhenCovered>
        <LongList
          {...list}
          data={rows}
          keyExtractor={({ key }) => String(key)}
          renderItem={({ item }) => <ContentContainer width="wide">{item}</ContentContainer>}
        />
      </PauseWhenCovered>
    </AboveKeyboard>
  )
}

import { useDebounced } from '@quorvex/frame/queries'
import { Field, Icon } from '@quorvex/ui'
import { useEffect, useEffectEvent, useState } from 'react'

const REST_MS = 250

type BoardSearchProps = { query: string; onSearch: (query: string) => void }

/** Searches once the player rests, not with every key. */
export function BoardSearch({ query, onSearch }: BoardSearchProps) {
  const [text, setText] = useState(query)
  const rested = useDebounced(text, REST_MS)
  const search = useEffectEvent(() => {
    if (rested !== query) onSearch(rested)
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when the text has rested
  useEffect(() => search(), [rested])

  return (
    <Field
      testID="board-search"
      aria-label="Search teams"
      placeholder="Search teams"
      value={text}
      onChangeText={setText}
      autoCorrect={false}
      autoCapitalize="none"
      returnKeyType="search"
      prefix={<Icon name="search" size={18} color="textTertiary" />}
      trailing={
        text !== '' && (
          <Icon.Button
            icon="x"
            size={18}
            color="textSecondary"
            label="Clear search"
            reach={12}
            onPress={() => setText('')}
          />
        )
      }
    />
  )
}

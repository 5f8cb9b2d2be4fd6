import { Button, spacing, UncoveredView } from '@quorvex/ui'
import type { Href } from 'expo-router'
import { goBack } from './back/goBack'

/** Leaves a page from the end of its heading. Its title, not its edge, ends where the page's cards do. */
export function DoneButton({ home }: { home: Href }) {
  return (
    <UncoveredView>
      <Button
        variant="ghost"
        title="Done"
        onPress={() => goBack(home)}
        style={{ marginRight: -spacing.lg }}
      />
    </UncoveredView>
  )
}

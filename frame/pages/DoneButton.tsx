import { Button, spacing, UncoveredView } from '@quorvex/ui'
import type { Href } from 'expo-router'
import { goBack } from './back/goBack'

/**
 * The button at the end of a page's heading that leaves the page. The negative margin aligns its text,
 * not its edge, with the cards below.
 */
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

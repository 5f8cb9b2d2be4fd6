import { Text } from '@quorvex/ui'
import { Stack } from 'expo-router'
import type { ComponentProps } from 'react'

type ViewHeadingProps = Pick<ComponentProps<typeof Text>, 'align'> & { title: string }

/**
 * The heading of a wallet page. It is also the title of the browser's tab, and screen readers announce it
 * when the page opens.
 */
export function ViewHeading({ title, align }: ViewHeadingProps) {
  return (
    <>
      <Stack.Screen options={{ title }} />
      <Text variant="h2" role="heading" aria-level={2} align={align}>
        {title}
      </Text>
    </>
  )
}

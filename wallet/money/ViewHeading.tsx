import { Text } from '@quorvex/ui'
import { Stack } from 'expo-router'
import type { ComponentProps } from 'react'

type ViewHeadingProps = Pick<ComponentProps<typeof Text>, 'align'> & { title: string }

/** What a page of the wallet is called: on it, in the browser's tab, and for those who hear that it has come. */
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

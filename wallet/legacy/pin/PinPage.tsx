/*
 * Places a centred heading and a line of explanation above its children, so that unlocking,
 * creating and confirming a PIN share one layout.
 */
import { Text, View } from '@quorvex/wallet/kit'
import type { ReactNode } from 'react'

type PinPageProps = { title: string; text: string; children: ReactNode }

export function PinPage({ title, text, children }: PinPageProps) {
  return (
    <View gap="md" paddingVertical="lg" paddingHorizontal="md">
      <View gap="xs">
        <Text variant="h3" center role="heading" aria-level={2}>
          {title}
        </Text>
        <Text color="secondary" center>
          {text}
        </Text>
      </View>
      {children}
    </View>
  )
}

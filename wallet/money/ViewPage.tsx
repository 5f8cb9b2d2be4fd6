import { ContentContainer, KeyboardAvoider } from '@quorvex/ui'
import type { ReactNode } from 'react'

/** The scrolling page of one wallet view. */
export function ViewPage({ children }: { children: ReactNode }) {
  return (
    <KeyboardAvoider justify="flex-start">
      <ContentContainer>{children}</ContentContainer>
    </KeyboardAvoider>
  )
}

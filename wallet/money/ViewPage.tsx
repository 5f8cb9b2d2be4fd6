import { ContentContainer, KeyboardAvoider } from '@quorvex/ui'
import type { ReactNode } from 'react'

/** The scrolling container of a wallet page. */
export function ViewPage({ children }: { children: ReactNode }) {
  return (
    <KeyboardAvoider justify="flex-start">
      <ContentContainer>{children}</ContentContainer>
    </KeyboardAvoider>
  )
}

import { stayInView } from '@quorvex/platform/stayInView'
import { ContentContainer, HStack, useBreakpoint, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'

type WizardColumnsProps = {
  children: ReactNode
  /** Shown beside the steps on wide screens. */
  aside?: ReactNode
}

/** The column layout of the steps and of the bar below them, so that both have the same edges. */
export function WizardColumns({ children, aside }: WizardColumnsProps) {
  const { isDesktop } = useBreakpoint()
  // The element tree is the same at every width. Otherwise, rotating a tablet would remount
  // the steps and lose their state.
  return (
    <ContentContainer width={isDesktop ? 'wide' : undefined}>
      <HStack gap="xl" align="flex-start">
        <VStack flex={3}>{children}</VStack>
        {isDesktop && (
          <VStack flex={2} style={stayInView}>
            {aside}
          </VStack>
        )}
      </HStack>
    </ContentContainer>
  )
}

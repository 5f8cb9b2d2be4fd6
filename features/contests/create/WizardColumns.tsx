import { stayInView } from '@quorvex/platform/stayInView'
import { ContentContainer, HStack, useBreakpoint, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'

type WizardColumnsProps = {
  children: ReactNode
  /** Stands beside the steps where there is room. */
  aside?: ReactNode
}

/** The steps' column: the page and the bar below it end at the same lines. */
export function WizardColumns({ children, aside }: WizardColumnsProps) {
  const { isDesktop } = useBreakpoint()
  // The steps keep their place, and with it what was opened in them, when a tablet is turned.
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

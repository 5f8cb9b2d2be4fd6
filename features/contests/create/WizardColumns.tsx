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
  if (!isDesktop) return <ContentContainer>{children}</ContentContainer>
  return (
    <ContentContainer width="wide">
      <HStack gap="xl" align="flex-start">
        <VStack flex={3}>{children}</VStack>
        <VStack flex={2} style={stayInView}>
          {aside}
        </VStack>
      </HStack>
    </ContentContainer>
  )
}

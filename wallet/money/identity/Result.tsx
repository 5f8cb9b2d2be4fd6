import { Announced } from '@quorvex/platform/Announced'
import { Badge, Button, type ColorRole, type IconName, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'
import { StepHeading } from '../StepHeading'
import { ViewPage } from '../ViewPage'

type Action = { label: string; onPress: () => void }

type ResultProps = {
  icon: IconName
  color: ColorRole
  title: string
  text: string
  footnote?: string
  children?: ReactNode
  primary: Action
  secondary?: Action
}

/** Shows the state of the identity check, with buttons for what the player can do next. */
export function Result({
  icon,
  color,
  title,
  text,
  footnote,
  children,
  primary,
  secondary,
}: ResultProps) {
  return (
    <ViewPage>
      <VStack gap="lg" paddingY="2xl">
        <Announced>
          <StepHeading isCentred icon={icon} color={color} title={title} text={text} />
        </Announced>
        {footnote && (
          <VStack align="center">
            <Badge label={footnote} />
          </VStack>
        )}
        {children}
        <VStack gap="sm">
          <Button title={primary.label} fullWidth onPress={primary.onPress} />
          {secondary && (
            <Button
              title={secondary.label}
              variant="secondary"
              fullWidth
              onPress={secondary.onPress}
            />
          )}
        </VStack>
      </VStack>
    </ViewPage>
  )
}

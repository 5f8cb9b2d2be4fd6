/*
 * Stacks an optional icon, a title and an optional text at the top of a step. The title goes
 * through ViewHeading, so it also becomes the title of the page.
 */
import {
  type ColorRole,
  type IconName,
  IconTile,
  Text,
  useTheme,
  VStack,
  withAlpha,
} from '@quorvex/ui'
import { ViewHeading } from './ViewHeading'

type StepHeadingProps = {
  title: string
  text?: string
  icon?: IconName
  /**
   * Colours the icon and, at 12% opacity, the tile behind it.
   */
  color?: ColorRole
  isCentred?: boolean
}

export function StepHeading({
  title,
  text,
  icon,
  color = 'brandAccent',
  isCentred = false,
}: StepHeadingProps) {
  const { colors } = useTheme().theme
  // Left undefined if not centred, so the texts keep their default alignment.
  const align = isCentred ? 'center' : undefined
  return (
    <VStack gap="sm" align={isCentred ? 'center' : 'flex-start'}>
      {icon && (
        <IconTile
          name={icon}
          size={isCentred ? 64 : 56}
          color={color}
          background={withAlpha(colors[color], 0.12)}
        />
      )}
      <ViewHeading title={title} align={align} />
      {text && (
        <Text color="textSecondary" align={align}>
          {text}
        </Text>
      )}
    </VStack>
  )
}

import { Card, HStack, Icon, type IconName, type IconProps, Text } from '@quorvex/ui'

type BulletPointsProps = { points: [icon: IconName, text: string][]; color?: IconProps['color'] }

/** A card with a list of short texts, each with an icon. */
export function BulletPoints({ points, color = 'textSecondary' }: BulletPointsProps) {
  return (
    <Card gap="md">
      {points.map(([icon, text]) => (
        <HStack key={text} align="flex-start">
          <Icon name={icon} size={20} color={color} />
          <Text style={{ flex: 1 }}>{text}</Text>
        </HStack>
      ))}
    </Card>
  )
}

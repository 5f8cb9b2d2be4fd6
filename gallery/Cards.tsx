import {
  Avatar,
  Badge,
  Card,
  Divider,
  FadeInUp,
  Grid,
  KeyValueRow,
  ListRow,
  SectionHeader,
  StatRow,
  StatTile,
  Text,
} from '@quorvex/ui'
import { Row } from './Specimen'

export function Cards() {
  return (
    <>
      <Row>
        <Avatar name="Rosa Delmar" size={48} />
        <Avatar name="milo" />
        <Avatar />
      </Row>
      <Grid>
        <Card title="A card" headerRight={<Badge label="Live" tone="live" />}>
          <Text color="textSecondary">It groups what belongs together.</Text>
        </Card>
        <Card title="Pressable" onPress={() => undefined}>
          <Text color="textSecondary">The whole of it is one button.</Text>
        </Card>
        <FadeInUp>
          <Card title="Rising">
            <KeyValueRow label="Shares" value="125.00" />
            <Divider />
            <KeyValueRow label="To win" value="$75.00" hint="If it comes in" />
          </Card>
        </FadeInUp>
      </Grid>
      <SectionHeader title="Rows" right={<Badge label="2" />} />
      <ListRow
        title="Notifications"
        subtitle="Fills, settlements and invites"
        chevron
        onPress={() => undefined}
      />
      <ListRow title="Selected" selected onPress={() => undefined} />
      <ListRow title="Disabled" disabled onPress={() => undefined} />
      <StatRow>
        <StatTile label="Value" value="$1,240.10" />
        <StatTile label="Profit" value="+$84.20" tone="positive" hint="This month" />
        <StatTile label="Loss" value="−$12.00" tone="negative" />
      </StatRow>
    </>
  )
}

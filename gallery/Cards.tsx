/*
 * Shows the library's avatars, crests, cards, rows and figures with fixed sample data. Components
 * appear several times with different props, so that their fallbacks and states can be compared,
 * such as an avatar with a picture, with only a name and with neither. Nothing here keeps state: a
 * press either shows a toast, opens a link or does nothing. The toasts need a toast provider above
 * the gallery to become visible.
 */
import {
  Avatar,
  Badge,
  Button,
  Card,
  Crest,
  Divider,
  Grid,
  IconTile,
  KeyValueRow,
  ListRow,
  StatRow,
  StatTile,
  Text,
  toast,
  useTheme,
} from '@quorvex/ui'
import { Row, Specimen } from './Specimen'
import { doNothing, PICTURE } from './samples'

/**
 * The pressable card holds a button of its own, and the two show different toasts, "Card pressed"
 * and "Joined". That tells which of them handled a press, and whether a press on the button also
 * reached the card.
 */
export function Cards() {
  return (
    <>
      <Specimen name="Avatar">
        <Row>
          <Avatar name="Rosa Delmar" uri={PICTURE} size={48} />
          <Avatar name="Rosa Delmar" size={48} />
          <Avatar name="milo" />
          <Avatar />
          <Crest name="Harbor" image={PICTURE} size={48} />
          <Crest name="Harbor" short="HBR" size={48} />
        </Row>
      </Specimen>
      <Specimen name="Card">
        <Grid>
          <Card
            title="With a header and a footer"
            headerRight={<Badge label="Live" tone="live" />}
            footer={<Text variant="caption">Closes at kickoff</Text>}
          >
            <KeyValueRow label="Shares" value="125.00" />
            <Divider />
            <KeyValueRow label="To win" value="$75.00" hint="If it comes in" />
          </Card>
          <Card title="Sunken" tone="sunken">
            <Text color="textSecondary">For what matters less.</Text>
          </Card>
          <Card title="Raised" elevated>
            <Text color="textSecondary">For what lies above the page.</Text>
          </Card>
          <Card title="Accent" tone="accent">
            <Text color="textSecondary">For what the player should see first.</Text>
          </Card>
          <Card title="Pressable" gap="md" onPress={() => toast.info('Card pressed')}>
            <Text color="textSecondary">All of it is one button, and it may hold another.</Text>
            <Button title="Join" size="sm" onPress={() => toast.info('Joined')} />
          </Card>
          <Card title="A link" href="/">
            <Text color="textSecondary">Opens a page.</Text>
          </Card>
        </Grid>
      </Specimen>
      <Rows />
      <Specimen name="Figures">
        <StatRow>
          <StatTile label="Value" value="$1,240.10" />
          <StatTile label="Profit" value="+$84.20" tone="positive" hint="This month" />
          <StatTile label="Loss" value="−$12.00" tone="negative" />
          <StatTile label="Trades" value={42} align="center" />
        </StatRow>
      </Specimen>
    </>
  )
}

/**
 * Rows where only the look matters get `doNothing`, which still makes them pressable. The last row
 * has no handler at all, to show one that is only read. The row with the "Follow" button uses two
 * toasts, again to tell the inner press from the outer.
 */
function Rows() {
  // Read from the theme, so that the tile behind the bell follows the current colours.
  const { colors } = useTheme().theme
  return (
    <Specimen name="List row">
      <ListRow
        title="Notifications"
        subtitle="Fills, settlements and invites"
        meta="3 new"
        leading={<IconTile name="bell" background={colors.surfaceMuted} />}
        chevron
        onPress={doNothing}
      />
      <ListRow
        title="Rosa Delmar"
        leading={<Avatar name="Rosa Delmar" />}
        trailing={<Button title="Follow" size="sm" onPress={() => toast.info('Followed')} />}
        onPress={() => toast.info('Row pressed')}
      />
      <ListRow title="Selected" selected onPress={doNothing} />
      <ListRow title="Disabled" disabled onPress={doNothing} />
      <ListRow title="Only to read" trailing={<Badge label="Soon" />} />
    </Specimen>
  )
}

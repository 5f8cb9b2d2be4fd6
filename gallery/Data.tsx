/*
 * Draws leaderboards, a table and outcome cells from fixed sample data. The leaderboards and the
 * table take their rows from one list of players, cut down where a specimen needs less, and
 * pressing those rows has no effect. The outcome cells instead keep a pick in local state.
 */
import { Card, Leaderboard, MoneyText, OutcomeCell, Table, Text } from '@quorvex/ui'
import { useState } from 'react'
import { View } from 'react-native'
import { Specimen } from './Specimen'
import { doNothing, PICTURE } from './samples'

const NAMES = ['Rosa Delmar', 'Milo Hart', 'Ada Lindqvist', 'Ines Ferro', 'Bo Reed', 'Cy Okafor']

/**
 * Scores fall by 14 and prizes by $10 per place: index 0 gives 120 and $60, index 5 gives 50 and
 * $10. A seventh name would get a prize of $0.
 */
const PLAYERS = NAMES.map((name, index) => ({
  id: String(index),
  place: index + 1,
  name,
  score: 120 - index * 14,
  secondary: `$${60 - index * 10}`,
}))

export function Data() {
  // The first leaderboard gets four rows, and the sixth player as myRow, so it has to show a row
  // that isn't in its list.
  return (
    <>
      <Specimen name="Leaderboard">
        <Leaderboard
          rows={PLAYERS.slice(0, 4)}
          scoreLabel="Points"
          secondaryLabel="Prize"
          myRow={PLAYERS[5]}
          onPressRow={doNothing}
        />
      </Specimen>
      <Specimen name="Leaderboard, before the first score">
        <Leaderboard
          rows={PLAYERS.slice(0, 2).map(({ id, name }) => ({ id, name, score: 0 }))}
          scoreLabel="Points"
        />
      </Specimen>
      <Specimen name="Table">
        <Table
          rows={PLAYERS}
          initialRows={4}
          keyExtractor={player => player.id}
          onRowPress={doNothing}
          chevron
          columns={[
            { key: 'place', label: '#', width: 32, render: ({ place }) => <Text>{place}</Text> },
            { key: 'name', label: 'Player', render: ({ name }) => <Text>{name}</Text> },
            {
              key: 'score',
              label: 'Balance',
              align: 'right',
              render: ({ score }) => <MoneyText amount={score} />,
            },
          ]}
          renderCard={({ name, score }) => (
            <Card title={name}>
              <MoneyText amount={score} />
            </Card>
          )}
        />
      </Specimen>
      <OutcomeCells />
    </>
  )
}

function OutcomeCells() {
  const [pick, setPick] = useState('Harbor')
  // Cells share one pick through these props: pressing Summit stores its name, and the next render
  // selects Summit and no longer Harbor. The names must differ, or two cells would be selected
  // together.
  const choose = (name: string) => ({ name, selected: name === pick, onPress: () => setPick(name) })
  return (
    <Specimen name="Outcome cell">
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 12 }}>
        <OutcomeCell {...choose('Harbor')} line="−3.5" avatar value="54¢" status="Your pick" />
        <OutcomeCell {...choose('Summit')} line="+3.5" avatar value="46¢" caption="38% picked" />
        <OutcomeCell {...choose('Lakeview')} image={PICTURE} value="12¢" />
        <OutcomeCell {...choose('To choose')} hollow />
        <OutcomeCell name="Closed" value="—" status="Locked" disabled />
      </View>
    </Specimen>
  )
}

import { Card, Leaderboard, MoneyText, OutcomeCell, Table, Text } from '@quorvex/ui'
import { useState } from 'react'
import { Row, Specimen } from './Specimen'

const PLAYERS = ['Rosa Delmar', 'Milo Hart', 'Ada Lindqvist', 'Ines Ferro'].map((name, index) => ({
  id: String(index),
  place: index + 1,
  name,
  score: 120 - index * 14,
  secondary: `$${40 - index * 10}`,
}))

export function Data() {
  const [pick, setPick] = useState('Harbor')
  return (
    <>
      <Specimen name="Leaderboard">
        <Leaderboard
          rows={PLAYERS.slice(0, 3)}
          scoreLabel="Points"
          secondaryLabel="Prize"
          myRow={PLAYERS[3]}
          onPressRow={() => undefined}
        />
      </Specimen>
      <Specimen name="Table">
        <Table
          rows={PLAYERS}
          keyExtractor={player => player.id}
          onRowPress={() => undefined}
          chevron
          columns={[
            { key: 'name', label: 'Player', render: player => <Text>{player.name}</Text> },
            {
              key: 'score',
              label: 'Balance',
              align: 'right',
              render: player => <MoneyText amount={player.score} />,
            },
          ]}
          renderCard={player => (
            <Card title={player.name}>
              <MoneyText amount={player.score} />
            </Card>
          )}
        />
      </Specimen>
      <Specimen name="Outcome cells">
        <Row>
          {['Harbor', 'Summit'].map(name => (
            <OutcomeCell
              key={name}
              name={name}
              avatar
              value="54¢"
              selected={name === pick}
              onPress={() => setPick(name)}
            />
          ))}
          <OutcomeCell name="Closed" value="—" disabled />
          <OutcomeCell name="To choose" hollow onPress={() => undefined} />
        </Row>
      </Specimen>
    </>
  )
}

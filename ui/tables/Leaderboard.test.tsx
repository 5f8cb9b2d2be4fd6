/*
 * Renders the leaderboard at a phone and a desktop width, and checks where the player's own row
 * and the second figures appear. The width comes from a mocked `Dimensions.get`, which has to be
 * in place before the render.
 */
import { render, screen } from '@testing-library/react-native'
import { Dimensions } from 'react-native'
import { ThemeProvider } from '../theme/ThemeProvider'
import { Leaderboard } from './Leaderboard'

const PHONE = 390
const DESKTOP = 1280

const ada = { id: '1', place: 1, name: 'Ada', score: 90, secondary: 0 }
const bo = { id: '2', place: 2, name: 'Bo', score: 80, secondary: 3 }
/**
 * Has no `place`, so the row shows a dash there.
 */
const cy = { id: '3', name: 'Cy', score: 10 }

function draw(width: number, myRow = cy) {
  jest.spyOn(Dimensions, 'get').mockReturnValue({ width, height: 900, scale: 1, fontScale: 1 })
  render(<Leaderboard rows={[ada, bo]} myRow={myRow} scoreLabel="Points" secondaryLabel="Wins" />, {
    wrapper: ThemeProvider,
  })
}

test('the player’s own row is shown below a leaderboard that doesn’t contain it', () => {
  draw(PHONE)
  expect(screen.getByText('Cy (you)')).toBeOnTheScreen()
  expect(screen.getByText('—')).toBeOnTheScreen()
})

test('a player who is on the leaderboard gets no second row below it', () => {
  draw(PHONE, bo)
  expect(screen.getAllByText(/^Bo/)).toHaveLength(1)
})

test('second figures have their own column, but on phones they are below the name, and left out if 0', () => {
  draw(DESKTOP)
  expect(screen.getByText('0')).toBeOnTheScreen()
  // `getByText` fails on several matches. This 3 is unique because no row has the place 3.
  expect(screen.getByText('3')).toBeOnTheScreen()

  screen.unmount()
  draw(PHONE)
  expect(screen.getByText('Wins 3')).toBeOnTheScreen()
  expect(screen.queryByText('Wins 0')).toBeNull()
})

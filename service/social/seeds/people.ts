/*
 * Turns a fixed table of names into verified players with money in their purses. Everything but
 * the join date depends only on the name and its place in the table, so the same people come out
 * each time.
 */
import { portraitUrl } from '@quorvex/service/images'
import { createPlayer, type Player } from '@quorvex/service/players'
import { purseOf, type World } from '@quorvex/service/world'

/**
 * Each line holds a username, a first name and a last name, separated by single spaces. The outer
 * trim removes the blank first and last lines, which would otherwise become players without a
 * name; the inner one removes the indentation.
 */
const NAMES = `
  fourthandlong Nadia Kerrigan
  lakeshorelou Lou Ferrante
  benchmobben Ben Ashdown
  slowburnsam Samira Doyle
  overtimeolive Olive Prentiss
  underdogutah Walt Hendry
  crossbarcam Camille Okoro
  tipofftheo Theo Marsh
  puntersunday June Whitlock
  rimrattle Dante Ruiz
  quietcorner Priya Raman
  backpostbea Bea Holloway
  drivechart Owen Castellan
  sideline_sid Sid Varga
  sixthmanmae Mae Thornton
  volleyvic Victor Lindholm
  redzonerene Renée Dubois
  halfcourthal Hal Brennan
  nutmegnell Nell Farrow
  gapscheme Marcus Tilden
  eveningline Ingrid Solheim
  plusmoneypat Pat Okafor
  deucecourt Leo Hartwell
  lateswap Tessa Moreau
  corner_kit Kit Ballard
  boxscorebo Bo Jansen
  trenchwork Rafael Pinto
  breakpointbri Bri Calloway
  snowgame Anders Holt
  lastminutelia Lia Moretti
`
  .trim()
  .split('\n')
  .map(line => line.trim().split(' '))

const DAY = 24 * 3_600_000

/**
 * Creates thirty players who show their trades and posts to everybody. Their
 * phone numbers begin with 555 555 02.
 */
export function seedPeople(world: World): Player[] {
  return NAMES.map(([username = '', first_name = '', last_name = ''], index) => {
    // Index 0 gives a phone ending in 01, a birth date of 1975-01-15 and a player created 80 days
    // ago. Index 29 gives 30, 1980-03-15 and 51 days. The remainders keep the year between 75 and
    // 98 and the month to one digit, as the date template requires.
    const player = createPlayer(world, {
      username,
      first_name,
      last_name,
      phone: `55555502${String(index + 1).padStart(2, '0')}`,
      email: `${username}@quorvex.example`,
      dob: `19${75 + (index % 24)}-0${1 + (index % 9)}-15`,
      verified: true,
      vouched_status: 'verified',
      profile_pic: portraitUrl(username),
      create_datetime: world.clock.iso(world.clock.now() - (80 - index) * DAY),
      settings: new Map([
        ['8', 'public'],
        ['9', 'public'],
      ]),
    })
    const cash = purseOf(player.player_id, 'cash')
    // The money comes from "outside" through the ledger, so the purse is filled by a recorded
    // move.
    world.ledger.move('outside', cash, 1_000_00, 'Money to begin with')
    return player
  })
}

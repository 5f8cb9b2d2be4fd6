export type Player = {
  player_id: string
  first_name: string
  last_name: string
  username: string
  email: string
  phone: string
  /** A calendar date, "YYYY-MM-DD". */
  dob: string
  verified: boolean
  vouched_status: 'verified' | 'unverified' | 'failed'
  role: string
  profile_pic: string | null
  create_datetime: string
  /** Salted and hashed; none for an account made by phone code. */
  password: { salt: string; hash: string } | null
}

export type PlayersState = {
  byId: Map<string, Player>
}

export function noPlayers(): PlayersState {
  return { byId: new Map() }
}

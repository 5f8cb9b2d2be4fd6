/*
 * Supplies the ready-made English texts that seeded players post and comment with. Posts, wall
 * comments and contest comments are finished sentences, while many of the comments about games are
 * templates with {away} and {home}. commentsFor picks the templates for a league by its sport and
 * returns them with the placeholders still in place, so its caller has to fill in the team names.
 */
import type { League } from '@quorvex/service/sports'

/** Posts of the seeded players. */
export const POSTS = [
  'Took the under early and I’m at peace with it.',
  'Who else is fading the favorites tonight?',
  'That closing price was generous. I’ll have more of it.',
  'Four positions, four sweats. See you on the other side.',
  'Sold half at halftime. First time I’ve been that disciplined.',
  'Anyone want the other side of my spread? I’ll send it straight to you.',
  'My model says pass. My heart says buy at 41¢.',
  'Good week. Small stakes, decent prices, no heroics.',
  'Lesson learned: read the injury report first.',
  'The late game is priced like it’s already over.',
  'Three in a row. Somebody tell my brother-in-law.',
  'I keep a list of the trades I didn’t make. It’s doing better than I am.',
  'Bought at 22¢, sold at 60¢, then watched it win. No notes.',
  'Taking the night off. Ask me again in an hour.',
  'If you’re ahead of the closing price, the rest is weather.',
  'Squares night at our place. The dog has the 7–0.',
]

/** Comments that fit any game. */
const GENERAL_COMMENTS = [
  'I’d want a better price on {away}.',
  'The total looks two points high to me.',
  '{away} travelled late last night. Keep that in mind.',
  'Bought {home} this morning, already regretting nothing.',
  '{home} haven’t lost two in a row all season.',
  'Everybody I know is on {home}. So I’m on {away}.',
  'Is anyone else surprised by this line?',
  'Sitting this one out. Enjoy it for me.',
  '{away} by a lot. You read it here first.',
]

/**
 * An empty list, as for tennis, is a valid entry: commentsFor then returns the general comments
 * alone. Leaving the key out instead would make its spread throw.
 */
const COMMENTS_BY_SPORT: Record<League['sport']['name'], string[]> = {
  football: [
    '{home} at home in this weather? I like it.',
    'Whoever wins the turnovers wins this one.',
    'Fourth and short is where {away} lose games.',
  ],
  basketball: [
    'Second night in a row for {away}. Tired legs, short jumpers.',
    'Whoever wins the first quarter wins this one.',
    '{home} shoot too many threes for my nerves.',
  ],
  soccer: [
    'This has 1–1 written all over it.',
    '{home} only wake up after the break.',
    'Corners, corners, corners.',
  ],
  tennis: [],
}

export function commentsFor({ sport }: League): string[] {
  // Builds a new array on each call, so a caller can sort or shuffle it without changing the lists
  // here. Football gives 3 + 9 = 12 texts, tennis 0 + 9 = 9.
  return [...COMMENTS_BY_SPORT[sport.name], ...GENERAL_COMMENTS]
}

/**
 * These contain no placeholders, so they can be used as they are, without a game.
 */
export const WALL_COMMENTS = [
  'Nice call yesterday!',
  'You owe me a rematch.',
  'Are you in for the weekend?',
  'How did you get that price?',
  'Your pick’em card was a work of art.',
  'Bring snacks on Sunday.',
]

/**
 * Free of placeholders too, because a contest isn't tied to one pair of teams.
 */
export const CONTEST_COMMENTS = [
  'Good luck, everybody. Except you, Theo.',
  'Who picked the favorites again? Be honest.',
  'I’m only here for second place.',
  'This pot is getting interesting.',
  'My card looked so much better this morning.',
  'Winner picks the restaurant.',
]

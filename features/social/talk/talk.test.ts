import { latestComments } from './latest'

const NOW = Date.parse('2026-03-01T12:00:00Z')
const ago = (seconds: number) => new Date(NOW - seconds * 1_000).toISOString()

test('the preview shows the two latest comments of the last day, in whatever order they came', () => {
  const comments = [90_000, 300, 10, 60].map(seconds => ({
    comment_id: seconds,
    author_player_id: 1,
    body: '',
    created_at: ago(seconds),
  }))
  const unreadable = { comment_id: 0, author_player_id: 1, body: '', created_at: 'once' }
  const shown = latestComments([unreadable, ...comments], NOW)
  expect(shown.map(({ comment_id }) => comment_id)).toEqual([10, 60])
})

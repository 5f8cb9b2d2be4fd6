/*
 * Tests the choice of comments for the preview, and how a loaded thread is brought up to date. The
 * chat tests run against a small imitation of the service, in which a comment's number is its id,
 * its text and its place in time. Most of them start from the newest 60 of 100 comments and then
 * refetch from a changed list.
 */
import { latestComments } from './latestComments'
import { createOwnComment, refetchNewest, type Thread, withOlder, withOwnComment } from './thread'

const NOW = Date.parse('2026-03-01T12:00:00Z')
const ago = (seconds: number) => new Date(NOW - seconds * 1_000).toISOString()

test('the preview shows the two latest comments of the last day, whatever their order in the response', () => {
  // Each id is the comment's age in seconds. 90,000 is more than the 86,400 of a day, and 300 is
  // dropped as the third latest.
  const comments = [90_000, 300, 10, 60].map(seconds => ({
    comment_id: seconds,
    author_player_id: 1,
    body: '',
    created_at: ago(seconds),
  }))
  // Its time parses to NaN, which fails the comparison with a day, so the comment is left out.
  const unreadable = { comment_id: 0, author_player_id: 1, body: '', created_at: 'once' }
  const shown = latestComments([unreadable, ...comments], NOW)
  expect(shown.map(({ comment_id }) => comment_id)).toEqual([10, 60])
})

describe('an open chat', () => {
  /** The numbers of the comments, the newest first. */
  const commentIds = (newest: number, oldest = 1) =>
    Array.from({ length: newest - oldest + 1 }, (_, index) => newest - index)
  const PAGE = 20

  // Higher numbers are newer. The cursor is the last number of a page and isn't repeated on the
  // next one: of 100 comments, the first page has 100 to 81 and the cursor '81'.
  function mockThread(numbers: number[]) {
    return jest.fn(async (cursor?: string) => {
      const rest = numbers.filter(number => !cursor || number < Number(cursor))
      const items = rest.slice(0, PAGE).map(number => ({
        comment_id: number,
        author_player_id: 2,
        body: `${number}`,
        created_at: ago(10_000 - number),
      }))
      const next_cursor = rest.length > PAGE ? String(rest[PAGE - 1]) : null
      return { items, next_cursor, thread: { comment_count: numbers.length } }
    })
  }
  const numbersIn = ({ comments }: Thread) => comments.map(({ comment_id }) => comment_id)

  /** Loads the newest 60 of 100 comments. */
  async function loadNewest60(): Promise<Thread> {
    const read = mockThread(commentIds(100))
    let thread = await refetchNewest(read, () => undefined)
    for (const cursor of ['81', '61']) thread = withOlder(thread, await read(cursor))
    return thread
  }

  // Each row has the numbers that now exist, the pages that may be read and the comments that
  // remain loaded. Without number 70, page one leaves 99 - 20 = 79 comments, but 40 known and 40
  // unread ones make 80, so another page is read. Then 59 equals 19 + 40, and reading stops.
  test.each([
    ['no change', commentIds(100), 1, 60],
    ['a few new comments', commentIds(103), 1, 63],
    ['more than a page of new comments', commentIds(125), 2, 85],
    ['a deletion on the newest page', commentIds(100).filter(each => each !== 95), 1, 59],
    ['a deletion further down', commentIds(100).filter(each => each !== 70), 2, 59],
    [
      'the deletion of all comments by one player',
      commentIds(100).filter(each => each % 10),
      3,
      60,
    ],
    [
      'the deletion of a comment that was never loaded',
      commentIds(100).filter(each => each !== 7),
      3,
      60,
    ],
    ['the deletion of almost all comments', commentIds(5), 1, 5],
  ])(
    'refetches as few pages as possible, and keeps the older comments, after %s',
    async (_what, now, pages, count) => {
      const known = await loadNewest60()
      // A new mock, so that the calls made while loading the first 60 aren't counted.
      const read = mockThread(now)
      const thread = await refetchNewest(read, () => known)
      expect(read).toHaveBeenCalledTimes(pages)
      expect(numbersIn(thread)).toEqual(now.slice(0, count))
      // The next page continues without a gap.
      const older = thread.next ? withOlder(thread, await read(thread.next)) : thread
      expect(numbersIn(older)).toEqual(now.slice(0, older.comments.length))
    },
  )

  test('keeps only the newest comments if hundreds have arrived', async () => {
    const known = await loadNewest60()
    // Reading stops at 60 known plus 100 new comments, which is 160: the numbers 1,000 to 841.
    const thread = await refetchNewest(mockThread(commentIds(1_000)), () => known)
    expect(numbersIn(thread)).toEqual(commentIds(1_000, 841))
    expect(thread.next).toBe('841')
  })

  test('shows the player’s own comment once, whichever response arrives first', async () => {
    const before = await loadNewest60()
    const own = createOwnComment(2, '101', before)
    const ahead = withOwnComment(before, own, before)
    expect(ahead.comments.map(({ body }) => body).slice(0, 2)).toEqual(['101', '100'])
    // The refetch returns the real 101 and drops the substitute. Adding the substitute again then
    // has to return the same thread, as a comment with this author and text has arrived since
    // `before`.
    const after = await refetchNewest(mockThread(commentIds(101)), () => ahead)
    expect(numbersIn(after)).toEqual(commentIds(101, 41))
    expect(withOwnComment(after, own, before)).toBe(after)
  })
})

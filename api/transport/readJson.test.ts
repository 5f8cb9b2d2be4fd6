import { readJson } from './readJson'

test('a field that is null is absent, wherever it stands', () => {
  const {
    order,
    orders = [],
    pages,
  } = readJson('{"order":null,"orders":null,"pages":[{"next_cursor":null,"items":[1,null]}]}') as {
    order?: object
    orders?: object[]
    pages: object[]
  }
  expect([order, orders]).toEqual([undefined, []])
  expect(pages).toEqual([{ next_cursor: undefined, items: [1, null] }])
})

test('null for an outcome says that nothing is left of it', () => {
  const answer = '{"portfolio_entries":{"team:1:2:away:team:3:0":null}}'
  expect(readJson(answer)).toEqual(JSON.parse(answer))
})

test('null alone is an answer', () => {
  expect(readJson('null')).toBeNull()
})

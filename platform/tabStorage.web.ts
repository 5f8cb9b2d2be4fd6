/** Where storage is blocked, a reload begins anew. */
const allowed = <Answer>(use: () => Answer, otherwise: Answer): Answer => {
  try {
    // The storage must be reached inside `use`: where it is blocked, merely reading
    // `sessionStorage` can throw.
    return use()
  } catch {
    return otherwise
  }
}

export const tabStorage = {
  getItem: (key: string) => allowed(() => sessionStorage.getItem(key), null),
  // A text that exceeds the browser's quota is dropped as well, without a word to the caller.
  setItem: (key: string, text: string) =>
    allowed(() => sessionStorage.setItem(key, text), undefined),
  removeItem: (key: string) => allowed(() => sessionStorage.removeItem(key), undefined),
}

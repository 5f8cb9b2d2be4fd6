/** In a browser: whether the page would come if it were loaded anew. Without an answer, loading it loses the app. */
export function siteAnswers(): Promise<boolean> {
  return fetch(location.href, { cache: 'no-store' }).then(
    ({ ok }) => ok,
    () => false,
  )
}

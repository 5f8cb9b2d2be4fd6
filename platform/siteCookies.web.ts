/** In browsers, a page can't delete the cookies of other sites. */
export function clearSiteCookies(): void {}

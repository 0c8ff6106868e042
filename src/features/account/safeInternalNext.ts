/** To browsers a backslash is a slash, and a tab or a line break is nothing: "/\site.cl" names a site. */
const READS_OTHERWISE = /[\\\t\r\n]/;

/** A path that a link asks for, as long as it stays inside the app. */
export function safeInternalNext(next: unknown): string | undefined {
  const isInside =
    typeof next === 'string' &&
    next.startsWith('/') &&
    !next.startsWith('//') &&
    !next.includes('://') &&
    !READS_OTHERWISE.test(next);
  return isInside ? next : undefined;
}

/** A path that a link asks for, as long as it stays inside the app. */
export function safeInternalNext(next: unknown): string | undefined {
  const isInside =
    typeof next === 'string' &&
    next.startsWith('/') &&
    !next.startsWith('//') &&
    !next.includes('://');
  return isInside ? next : undefined;
}

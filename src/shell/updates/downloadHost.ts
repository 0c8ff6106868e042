/** The host of a web address as people read it, without "www." and port. */
export function downloadHost(url: string | null): string | null {
  const host = url?.trim().match(/^https?:\/\/(?:www\.)?([^/?#:]+)/i)?.[1];
  return host?.toLowerCase() ?? null;
}

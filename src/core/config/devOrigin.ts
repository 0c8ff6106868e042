import { isLoopbackHost, isPrivateHost, parseUrl } from './privateHosts';

const DEFAULT_WEB_PORT = '5174';

/** The origin of a web server on this network, or null for everything that is more or less than that. */
export function normalizeDevOrigin(text: string | null | undefined): string | null {
  const url = parseUrl(text);
  if (!url || !['http:', 'https:'].includes(url.protocol) || !isPrivateHost(url.hostname)) {
    return null;
  }
  const isBareOrigin =
    !url.username && !url.password && url.pathname === '/' && !/[?#]/.test(url.href);
  return isBareOrigin ? `${url.protocol}//${url.host}`.toLowerCase() : null;
}

/** Where other devices of the network reach the web server of the machine that runs the service. */
export function resolveLanDevOrigin({
  currentOrigin,
  apiUrl,
  webPort,
}: {
  currentOrigin?: string | null;
  apiUrl?: string | null;
  webPort?: number | string | null;
}): string | null {
  const current = parseUrl(normalizeDevOrigin(currentOrigin));
  const apiHost = parseUrl(apiUrl)?.hostname;
  const hasLanApi = apiHost && isPrivateHost(apiHost) && !isLoopbackHost(apiHost);
  if ((current && !isLoopbackHost(current.hostname)) || !hasLanApi) return current?.origin ?? null;
  const port = String(webPort ?? (current?.port || DEFAULT_WEB_PORT)).trim();
  return normalizeDevOrigin(`${current?.protocol ?? 'http:'}//${apiHost}${port && `:${port}`}`);
}

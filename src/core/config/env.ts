import Constants from 'expo-constants';
import { resolveLanDevOrigin } from './devOrigin';
import { isLoopbackHost, isPrivateHost, parseUrl } from './privateHosts';

type Settings = Record<string, unknown> & { eas?: { projectId?: unknown } };

const settings: Settings = Constants.expoConfig?.extra ?? {};

const setting = (name: string) => textOrNothing(settings[name]);

function textOrNothing(value: unknown) {
  return typeof value === 'string' && value !== '' ? value : undefined;
}

/** The origin of printed QR codes and of links to the public pages of a business. */
export const KOVA_QR_HOST = setting('qrHost') ?? 'https://app.kova.example';

/** Our own domains. The pages of businesses live under the first, which is that of `KOVA_QR_HOST`. */
export const FIRST_PARTY_DOMAINS = [
  KOVA_QR_HOST.replace(/^https:\/\/[^.]+\./, ''),
  setting('secondDomain') ?? 'kovapos.example',
] as const;

const apiBaseUrl = resolveDevApiUrl({
  configuredUrl: absolute(setting('apiBaseUrl') ?? 'https://api.kova.example'),
  hostUri: Constants.expoConfig?.hostUri,
  isDev: false,
});

/** Fixed when the app was built. */
export const env = Object.freeze({
  apiBaseUrl,
  wsUrl: absolute(setting('wsUrl') ?? apiBaseUrl.replace(/^http/, 'ws')),
  appEnv: 'production',
  storefrontOrigin:
    setting('storefrontOrigin') ??
    resolveLanDevOrigin({ apiUrl: apiBaseUrl, webPort: 5174 }) ??
    KOVA_QR_HOST,
  googleWebClientId: setting('googleWebClientId'),
  googleIosClientId: setting('googleIosClientId'),
  googleAndroidClientId: setting('googleAndroidClientId'),
  featureDte: ['true', '1'].includes(setting('featureDte') ?? ''),
  pushProjectId: textOrNothing(settings.eas?.projectId) ?? setting('pushProjectId'),
  crashReportDsn: setting('crashReportDsn'),
});

/** A web build may name only a path, and then talks to the address that it came from. */
function absolute(url: string) {
  return url.startsWith('/') ? window.location.origin + url.replace(/\/$/, '') : url;
}

/** In development, an API on this network is looked for on the machine that serves the app. */
export function resolveDevApiUrl({
  configuredUrl,
  hostUri,
  isDev,
}: {
  configuredUrl: string;
  hostUri?: string | null;
  isDev: boolean;
}): string {
  const devHost = hostFromHostUri(hostUri) ?? '';
  const isOnNetwork = isPrivateHost(devHost) && !isLoopbackHost(devHost);
  if (!isDev || !isOnNetwork) return configuredUrl;
  const url = parseUrl(configuredUrl);
  if (!url || !isPrivateHost(url.hostname) || url.hostname === devHost) return configuredUrl;
  const port = url.port && `:${url.port}`;
  const path = url.pathname === '/' ? '' : url.pathname;
  return `${url.protocol}//${devHost}${port}${path}${url.search}`;
}

function hostFromHostUri(hostUri: string | null | undefined): string | null {
  const host = hostUri?.replace(/^[a-z+]+:\/\//i, '').split(/[/:]/)[0];
  return host?.trim() || null;
}

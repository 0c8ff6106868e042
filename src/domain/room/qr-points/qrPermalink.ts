import { normalizeDevOrigin } from '@/core/config/devOrigin';
import { FIRST_PARTY_DOMAINS, KOVA_QR_HOST } from '@/core/config/env';
import { parseUrl } from '@/core/config/privateHosts';
import { firstPartySubdomainHost } from '@/domain/online-store/website/storeHost';

const APP_ORIGIN = /^https:\/\/app(?:-[a-z\d]+)?\.(.+)$/;
const PERMANENT_ID = /^[\da-f]{8}(?:-[\da-f]{4}){3}-[\da-f]{12}$/i;

let devOrigin: string | null = null;

/**
 * While a web server of this network is set, all codes lead there. Answers whether the text is the
 * origin of one; any other text puts an end to it.
 */
export function setQrDevOrigin(origin: string | null | undefined): boolean {
  devOrigin = normalizeDevOrigin(origin);
  return devOrigin !== null;
}

type LinkOptions = {
  /** The name of the business's store under our domain. */
  slug?: string | null;
  configuredOrigin?: string;
};

/** What is printed and written on tags, for good. */
export const qrPermalinkUrl = (permanentId: string, options: LinkOptions = {}) =>
  `${devOrigin ?? publicOrigin(options)}/q/${encodeURIComponent(permanentId.trim())}`;

/** Only an app host of our own, such as that of a preview, stands in for the store's address. */
function publicOrigin({ slug, configuredOrigin }: LinkOptions): string {
  const configured = configuredOrigin?.trim().replace(/\/+$/, '').toLowerCase() ?? '';
  const domain = APP_ORIGIN.exec(configured)?.[1];
  const isAppOrigin = FIRST_PARTY_DOMAINS.some((firstParty) => firstParty === domain);
  if (isAppOrigin && configured !== KOVA_QR_HOST) return configured;
  const storeHost = firstPartySubdomainHost(slug);
  return storeHost ? `https://${storeHost}` : KOVA_QR_HOST;
}

/** The id of a scanned or typed code, whatever host it was printed with. */
export function permanentIdFromScan(scanned: string | null | undefined): string | null {
  const text = scanned?.trim() ?? '';
  if (PERMANENT_ID.test(text)) return text.toLowerCase();
  const segment = /^\/q\/([^/]+)\/?$/.exec(parseUrl(text)?.pathname ?? '')?.[1];
  const id = segment && decodeSegment(segment);
  return id && PERMANENT_ID.test(id) ? id.toLowerCase() : null;
}

function decodeSegment(segment: string): string | null {
  try {
    return decodeURIComponent(segment);
  } catch {
    return null;
  }
}

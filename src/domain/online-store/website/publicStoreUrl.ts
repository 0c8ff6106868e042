import { normalizeDevOrigin } from '@/core/config/devOrigin';
import { DNS_LABEL_MAX, isPublishableSubdomainLabel } from './publicAddress';
import { firstPartySubdomainHost, resolveQrDestination } from './storeHost';
import type { WebsiteConfig } from './types';

type StoreAddress = {
  /** To open or share. */
  url: string;
  /** What customers see, also while `url` leads to a preview. */
  host: string;
  kind: 'subdomain' | 'kova' | 'custom-domain';
  /** The custom domain waits for its certificate. */
  domainPending: boolean;
  /** The address of a branch was asked for, but the branch has none. */
  branchMissingSlug: boolean;
};

type StoreAddressOptions = {
  /** Of a web server on this network, for development. */
  previewOrigin?: string;
  /** Asks for the address of one branch, even when it is null. */
  branchSlug?: string | null;
};

type StoreDomains = Pick<WebsiteConfig, 'domainOrSubdomain' | 'customDomain' | 'sslProvisioned'>;

export function publicStoreUrl(
  website: StoreDomains | null | undefined,
  options: StoreAddressOptions = {},
): StoreAddress {
  const slug = website?.domainOrSubdomain ?? null;
  const customDomain = website?.customDomain ?? null;
  const sslProvisioned = Boolean(website?.sslProvisioned);
  const { host, pending } = resolveQrDestination({ customDomain, sslProvisioned, slug });
  const branch = encodeURIComponent(options.branchSlug?.trim() ?? '');
  const preview = slug ? normalizeDevOrigin(options.previewOrigin) : null;
  return {
    url: preview
      ? `${preview}/catalogo/${encodeURIComponent(slug ?? '')}${branch && `?branch=${branch}`}`
      : `https://${host}${branch && `/${branch}`}`,
    host,
    kind: kindOf(host, pending, website),
    domainPending: pending,
    branchMissingSlug: 'branchSlug' in options && !branch,
  };
}

function kindOf(
  host: string,
  isPending: boolean,
  website: StoreDomains | null | undefined,
): StoreAddress['kind'] {
  if (host === firstPartySubdomainHost(website?.domainOrSubdomain)) return 'subdomain';
  return !isPending && website?.customDomain ? 'custom-domain' : 'kova';
}

/** A subdomain made of the name of a business: "Café Ñandú" gives "cafe-nandu". */
export function suggestSubdomain(name: string | null | undefined): string | null {
  const label = (name ?? '')
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')
    .slice(0, DNS_LABEL_MAX)
    .replace(/-$/, '');
  return isPublishableSubdomainLabel(label) ? label : null;
}

import { FIRST_PARTY_DOMAINS, KOVA_QR_HOST } from '@/core/config/env';
import { isPublishableSubdomainLabel } from './publicAddress';

/** Where a store lies under our domain, unless its name can't be part of an address. */
export function firstPartySubdomainHost(slug: string | null | undefined): string | null {
  const label = slug?.trim().toLowerCase();
  return label && isPublishableSubdomainLabel(label) ? `${label}.${FIRST_PARTY_DOMAINS[0]}` : null;
}

type StoreDomains = {
  customDomain: string | null;
  sslProvisioned: boolean;
  slug: string | null;
};

/** The host that customers land on; `pending` while a custom domain waits for its certificate. */
export function resolveQrDestination({ customDomain, sslProvisioned, slug }: StoreDomains) {
  const ownHost = customDomain?.trim().replace(/^https?:\/\/|\/+$/g, '');
  if (ownHost && sslProvisioned) return { host: ownHost, pending: false };
  return {
    host: firstPartySubdomainHost(slug) ?? KOVA_QR_HOST.replace('https://', ''),
    pending: Boolean(ownHost),
  };
}

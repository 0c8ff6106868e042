import { FIRST_PARTY_DOMAINS } from '@/core/config/env';
import { parseUrl } from '@/core/config/privateHosts';

export const DNS_LABEL_MIN = 3;
export const DNS_LABEL_MAX = 63;
export const BRANCH_SLUG_MAX = 80;

const SITE_URL_MAX = 500;
const LABEL = /^[a-z0-9]([a-z0-9-]*[a-z0-9])?$/;
/** Where a business wants the id of the scanned QR code in its own address. */
const ID_PLACE = '{id}';

export const RESERVED_SUBDOMAIN_LABELS: readonly string[] = [
  'admin',
  'api',
  'app',
  'assets',
  'cdn',
  'contratar',
  'dashboard',
  'descargas',
  'docs',
  'edge',
  'internal',
  'mail',
  'presentacion',
  'static',
  'status',
  'www',
];

export const RESERVED_PATH_SEGMENTS: readonly string[] = [
  '403',
  'admin',
  'analytics',
  'api',
  'assets',
  'audit',
  'auth',
  'catalog',
  'commerce',
  'dashboard',
  'entrar-con-kova',
  'finance',
  'home',
  'inventory',
  'invitations',
  'kds',
  'kds-display',
  'login',
  'loyalty',
  'mi-cuenta',
  'oc',
  'onboarding',
  'online',
  'order',
  'orders',
  'payments',
  'platform',
  'precios',
  'presets',
  'pos',
  'q',
  'reports',
  'reservations',
  'session',
  'settings',
  'static',
  'team',
  'tenants',
  'users-search',
  'webhooks',
];

type Text = string | null | undefined;

/** The name of a business's store under our domain. */
export const isPublishableSubdomainLabel = (label: Text) =>
  isFreeName(label, DNS_LABEL_MAX, RESERVED_SUBDOMAIN_LABELS);

/** A branch's part of the store's address. */
export const isPublishableBranchSlug = (slug: Text) =>
  isFreeName(slug, BRANCH_SLUG_MAX, RESERVED_PATH_SEGMENTS);

function isFreeName(text: Text, maxLength: number, reserved: readonly string[]) {
  const name = text?.trim().toLowerCase() ?? '';
  const fits = name.length >= DNS_LABEL_MIN && name.length <= maxLength;
  return fits && LABEL.test(name) && !reserved.includes(name);
}

/** Whether public QR codes may lead to a site of the business's own. */
export function isPublishableExternalSiteUrl(address: Text) {
  const text = address?.trim() ?? '';
  const url = text.length <= SITE_URL_MAX ? parseUrl(text) : null;
  if (url?.protocol !== 'https:' || url.username || url.password) return false;
  return !isFirstParty(url.hostname.toLowerCase());
}

const isFirstParty = (host: string) =>
  FIRST_PARTY_DOMAINS.some((domain) => host === domain || host.endsWith(`.${domain}`));

/** The address that one QR code opens: the id stands where the business wants it, else in `qr`. */
export function resolveExternalSiteTarget(address: Text, id: string): string | null {
  if (!address || !isPublishableExternalSiteUrl(address)) return null;
  const text = address.trim();
  if (text.includes(ID_PLACE)) return text.replaceAll(ID_PLACE, encodeURIComponent(id));
  const url = new URL(text);
  url.searchParams.set('qr', id);
  return url.href;
}

/*
 * Seeds one website for each of the two sample businesses. A complete record of defaults comes
 * from newWebsite, and addWebsites lays the texts, colours and status of each business over it.
 */
import type { Website } from '../records/website';
import { put, type State } from '../state';
import { CAFE, RESTAURANT } from './businesses';

/**
 * The tenant's id serves as the id of the website, so a tenant has one at most. It starts as a
 * draft.
 */
export const newWebsite = (tenantId: string): Website => ({
  id: tenantId,
  tenantId,
  businessName: null,
  templateId: 'classic',
  menuTitle: null,
  welcomeText: null,
  footerText: null,
  logoUrl: null,
  heroImageUrl: null,
  faviconUrl: null,
  whatsappNumber: null,
  instagramHandle: null,
  facebookUrl: null,
  googleMapsUrl: null,
  domainOrSubdomain: null,
  metaTitle: null,
  metaDescription: null,
  customCssSnippet: null,
  externalSiteUrl: null,
  primaryColor: null,
  secondaryColor: null,
  accentColor: null,
  onlineOrdersEnabled: true,
  qrMenuEnabled: true,
  showPrices: true,
  showDescriptions: true,
  showImages: true,
  externalSiteEnabled: false,
  seoEnabled: true,
  presetId: null,
  themeTokens: {},
  status: 'DRAFT',
  customDomain: null,
  domainStatus: 'PENDING',
  sslProvisioned: false,
});

export function addWebsites(state: State): void {
  // The defaults have to be spread first: after the named fields, their nulls would overwrite
  // them.
  put(state.websites, {
    ...newWebsite(RESTAURANT),
    businessName: 'Cocina Boldo',
    templateId: 'bistro',
    menuTitle: 'Nuestra carta',
    welcomeText: 'Cocina chilena de mercado',
    whatsappNumber: '+56 9 1234 5600',
    instagramHandle: '@cocinaboldo',
    domainOrSubdomain: 'cocina-boldo',
    primaryColor: '#B45309',
    secondaryColor: '#1F2937',
    accentColor: '#F59E0B',
    status: 'PUBLISHED',
  });
  // Keeps the classic template and the draft status, so the demo shows both a published and an
  // unfinished website.
  put(state.websites, {
    ...newWebsite(CAFE),
    businessName: 'Café Aliwén',
    domainOrSubdomain: 'cafe-aliwen',
  });
}

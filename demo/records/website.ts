/**
 * Holds how one business presents itself online: its texts, pictures, colours, switches and
 * domain, with null where a text or picture isn't set.
 */
export type Website = {
  /** That of the business: it has one website. */
  id: string;
  tenantId: string;
  businessName: string | null;
  templateId: string | null;
  menuTitle: string | null;
  welcomeText: string | null;
  footerText: string | null;
  logoUrl: string | null;
  heroImageUrl: string | null;
  faviconUrl: string | null;
  whatsappNumber: string | null;
  instagramHandle: string | null;
  facebookUrl: string | null;
  googleMapsUrl: string | null;
  domainOrSubdomain: string | null;
  metaTitle: string | null;
  metaDescription: string | null;
  customCssSnippet: string | null;
  externalSiteUrl: string | null;
  primaryColor: string | null;
  secondaryColor: string | null;
  accentColor: string | null;
  onlineOrdersEnabled: boolean;
  qrMenuEnabled: boolean;
  showPrices: boolean;
  showDescriptions: boolean;
  showImages: boolean;
  externalSiteEnabled: boolean;
  seoEnabled: boolean;
  presetId: string | null;
  /**
   * The values are unknown to the type, so a reader has to check one before using it.
   */
  themeTokens: Record<string, unknown>;
  status: 'DRAFT' | 'PUBLISHED' | 'DISABLED';
  customDomain: string | null;
  /** How far the custom domain has come. */
  domainStatus: 'PENDING' | 'OWNERSHIP_VERIFIED' | 'DNS_OK' | 'SSL_READY';
  /**
   * Stored apart from domainStatus; nothing in the type keeps the two in step, so update them
   * together.
   */
  sslProvisioned: boolean;
};

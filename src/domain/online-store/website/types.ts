import type { StorefrontThemeOverrides } from '../storefront/storefrontTheme';

type WebsiteText =
  | 'businessName'
  | 'templateId'
  | 'menuTitle'
  | 'welcomeText'
  | 'footerText'
  | 'logoUrl'
  | 'heroImageUrl'
  | 'faviconUrl'
  | 'whatsappNumber'
  | 'instagramHandle'
  | 'facebookUrl'
  | 'googleMapsUrl'
  /** The store's name under our domain. */
  | 'domainOrSubdomain'
  | 'metaTitle'
  | 'metaDescription'
  /** Only carried through. */
  | 'customCssSnippet'
  /** Where QR codes can lead instead, with "{id}" for the scanned code. */
  | 'externalSiteUrl';

type WebsiteColor = 'primaryColor' | 'secondaryColor' | 'accentColor';

type WebsiteSwitch =
  | 'onlineOrdersEnabled'
  | 'qrMenuEnabled'
  | 'showPrices'
  | 'showDescriptions'
  | 'showImages'
  | 'externalSiteEnabled';

/** What the business chooses. */
export type WebsiteSettings = Record<WebsiteText, string | null> &
  Partial<Record<WebsiteColor, string | null>> &
  Record<WebsiteSwitch, boolean> & {
    /** Search engines may list the site unless this is false. */
    seoEnabled?: boolean;
    /** The design that was applied last; null once it was changed by hand. */
    presetId?: string | null;
    themeTokens?: StorefrontThemeOverrides;
  };

/** The one public website of a business. */
export type WebsiteConfig = WebsiteSettings & {
  /** "PUBLISHED", "DISABLED"; all others are drafts. */
  status?: string;
  /** QR codes with the subdomain are in use, so that it can't change. */
  slugLocked?: boolean;
  qrPointsDeployed?: number;
  customDomain?: string | null;
  /** The custom domain has its certificate. */
  sslProvisioned?: boolean;
};

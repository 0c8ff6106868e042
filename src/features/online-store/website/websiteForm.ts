import { touchedOnly } from '@/core/forms/touchedOnly';
import type { AddToastOptions } from '@/core/notices/addToast';
import type { StorefrontPreset } from '@/domain/online-store/storefront/storefrontPreset';
import {
  DNS_LABEL_MAX,
  DNS_LABEL_MIN,
  isPublishableExternalSiteUrl,
} from '@/domain/online-store/website/publicAddress';
import type { WebsiteConfig, WebsiteSettings } from '@/domain/online-store/website/types';
import { normalizeHex } from '@/ui/color/hexColor';

const TEXT_FIELDS = [
  'businessName',
  'templateId',
  'menuTitle',
  'welcomeText',
  'footerText',
  'logoUrl',
  'heroImageUrl',
  'faviconUrl',
  'whatsappNumber',
  'instagramHandle',
  'facebookUrl',
  'googleMapsUrl',
  'domainOrSubdomain',
  'metaTitle',
  'metaDescription',
  'customCssSnippet',
  'externalSiteUrl',
] as const;

/** In the order of the palette. */
export const SITE_COLORS = [
  { name: 'primaryColor', label: 'Primario' },
  { name: 'secondaryColor', label: 'Secundario' },
  { name: 'accentColor', label: 'Acento' },
] as const;

const COLOR_FIELDS = SITE_COLORS.map(({ name }) => name);

const BOOL_FIELDS = [
  'onlineOrdersEnabled',
  'qrMenuEnabled',
  'showPrices',
  'showDescriptions',
  'showImages',
  'externalSiteEnabled',
] as const;

/** A site without these would have no name or no look. */
const NEVER_EMPTY: readonly string[] = ['businessName', 'templateId'];

/** Changing one of them by hand makes the design another than the one that was applied. */
export const DESIGN_FIELDS: readonly (keyof WebsiteForm)[] = [
  'templateId',
  ...COLOR_FIELDS,
  'showImages',
  'showPrices',
  'showDescriptions',
];

export type TextName = (typeof TEXT_FIELDS)[number];
export type ColorName = (typeof COLOR_FIELDS)[number];
export type SwitchName = (typeof BOOL_FIELDS)[number] | 'seoEnabled';

/** The website as it is edited. */
export type WebsiteForm = Record<TextName | ColorName, string> & Record<SwitchName, boolean>;

const fill = <Name extends string, Value>(names: readonly Name[], read: (name: Name) => Value) =>
  Object.fromEntries(names.map((name) => [name, read(name)])) as Record<Name, Value>;

export const websiteForm = (website: WebsiteConfig | undefined): WebsiteForm => ({
  ...fill(TEXT_FIELDS, (name) => website?.[name] ?? ''),
  ...fill(COLOR_FIELDS, (name) => website?.[name] ?? '#000000'),
  ...fill(BOOL_FIELDS, (name) => Boolean(website?.[name])),
  seoEnabled: website?.seoEnabled ?? true,
});

/** An emptied text is taken away, but for those that a site can't do without. */
export function buildWebsiteConfigDto(form: WebsiteForm): Partial<WebsiteSettings> {
  const texts = TEXT_FIELDS.map((name) => [name, form[name].trim() || null] as const).filter(
    ([name, text]) => text !== null || !NEVER_EMPTY.includes(name),
  );
  const colors = COLOR_FIELDS.map((name) => [name, form[name].trim()] as const).filter(
    ([, color]) => color,
  );
  return {
    ...Object.fromEntries([...texts, ...colors]),
    ...fill(BOOL_FIELDS, (name) => form[name]),
    seoEnabled: form.seoEnabled,
  };
}

/**
 * What was touched in the form: a colleague may be at the rest. Whoever chooses a colour chooses it beside the others
 * that the form shows, also where the site has none yet.
 */
export function touchedSettings(
  form: WebsiteForm,
  changes: Partial<WebsiteForm>,
  website: WebsiteConfig | undefined,
) {
  const isRecolored = COLOR_FIELDS.some((name) => name in changes);
  const missing = COLOR_FIELDS.filter((name) => isRecolored && !website?.[name]);
  return touchedOnly(buildWebsiteConfigDto(form), {
    ...changes,
    ...fill(missing, (name) => form[name]),
  });
}

/** What the site takes over from a design. */
export const presetDto = ({ id, templateId, theme, display }: StorefrontPreset) => ({
  presetId: id,
  templateId,
  primaryColor: theme.primaryColor,
  secondaryColor: theme.secondaryColor,
  accentColor: theme.accentColor,
  themeTokens: theme.overrides ?? {},
  showImages: display.showImages ?? true,
  showPrices: display.showPrices ?? true,
  showDescriptions: display.showDescriptions ?? true,
});

const SUBDOMAIN = /^[a-z\d]([a-z\d-]*[a-z\d])?$/;

export function validateDomainFields(
  form: Pick<WebsiteForm, 'domainOrSubdomain'>,
): AddToastOptions | null {
  const label = form.domainOrSubdomain.trim();
  if (!label) return null;
  const fits = label.length >= DNS_LABEL_MIN && label.length <= DNS_LABEL_MAX;
  return fits && SUBDOMAIN.test(label) ? null : { title: 'Subdominio inválido', color: 'danger' };
}

/** A colour that is typed in part would reach the public site as it is. */
export function validateColors(changes: Partial<WebsiteForm>): AddToastOptions | null {
  const broken = SITE_COLORS.find(({ name }) => {
    const color = changes[name]?.trim();
    return color && !normalizeHex(color);
  });
  return broken
    ? { title: `Escribí completo el color «${broken.label}», como #1F2937.`, color: 'danger' }
    : null;
}

/** Why QR codes can't lead to the business's own site, though they are meant to. */
export function externalSiteProblem({
  externalSiteEnabled,
  externalSiteUrl,
}: Pick<WebsiteForm, 'externalSiteEnabled' | 'externalSiteUrl'>): string | undefined {
  if (!externalSiteEnabled || isPublishableExternalSiteUrl(externalSiteUrl)) return undefined;
  return externalSiteUrl.trim()
    ? 'Con esta dirección no podemos mandar a nadie: tiene que ser https:// y de tu propia web, no de Kova.'
    : 'Falta la dirección de tu web.';
}

/*
 * Carries a branch's menu settings between the server's nullable shape and a form whose texts are
 * plain strings, and works out how the store looks with them. On the way in null becomes an empty
 * text, on the way out a blank text becomes null again, so an empty field means "take the
 * website's" in both directions. The colours and the preview are worked out from the form as it
 * stands, before anything is saved, and fall back to the website where the branch has nothing.
 */
import type { StoreMenu } from '@/domain/online-store/branch-store/onlineConfigQueries';
import { resolveThemeTokens } from '@/domain/online-store/storefront/storefrontTheme';
import type { WebsiteConfig } from '@/domain/online-store/website/types';
import { normalizeHex } from '@/ui/color/hexColor';
import type { StorePreviewRecord } from '../appearance/StorePreview';

/** The menu of a branch as it is edited: an empty text takes what the website has. */
export type StoreMenuForm = {
  [Field in keyof StoreMenu]: StoreMenu[Field] extends string | null
    ? null extends StoreMenu[Field]
      ? string
      : StoreMenu[Field]
    : StoreMenu[Field];
};

/**
 * Doubles as the list of fields: FIELDS is read from these keys, so a field of the menu has to
 * stand here to reach the form at all.
 */
export const EMPTY_BRAND: StoreMenuForm = {
  menuPrimaryColor: '',
  menuSecondaryColor: '',
  menuAccentColor: '',
  menuBackgroundColor: '',
  menuTextColor: '',
  menuFontFamily: '',
  menuLayoutStyle: 'GRID',
  menuShowImages: true,
  menuShowDescriptions: true,
  menuShowPrices: true,
  menuLogoUrl: '',
  menuHeroImageUrl: '',
  menuBannerText: '',
  menuShowBranchInfo: true,
};

/** In the order of the palette. */
export const COLOR_KEYS = [
  { key: 'menuPrimaryColor', label: 'Primario' },
  { key: 'menuSecondaryColor', label: 'Secundario' },
  { key: 'menuAccentColor', label: 'Acento' },
  { key: 'menuBackgroundColor', label: 'Fondo' },
  { key: 'menuTextColor', label: 'Texto' },
] as const;

const FIELDS = Object.keys(EMPTY_BRAND) as (keyof StoreMenuForm)[];

/**
 * `??` replaces null and undefined alone, so a switch that is false stays false: menuShowPrices
 * false remains false, menuBannerText null becomes ''. Properties of the menu outside FIELDS are
 * dropped. Without a menu the shared EMPTY_BRAND itself is returned, so it must not be mutated.
 */
export const storeMenuForm = (menu: StoreMenu | undefined): StoreMenuForm =>
  menu
    ? (Object.fromEntries(FIELDS.map((field) => [field, menu[field] ?? ''])) as StoreMenuForm)
    : EMPTY_BRAND;

/**
 * A text that normalizeHex turns down goes out as null, just like an empty one. One that passes is
 * sent as it was typed, merely trimmed.
 */
export const colorOrNull = (text: string) => (normalizeHex(text) ? text.trim() : null);

/**
 * '   ' gives null and ' Hola ' gives 'Hola'.
 */
export const strOrNull = (text: string) => text.trim() || null;

/**
 * The spread has to come first: it brings the layout and the switches over unchanged, and the
 * lines after it replace the texts.
 */
export const storeMenuDto = (form: StoreMenuForm): StoreMenu => ({
  ...form,
  menuPrimaryColor: colorOrNull(form.menuPrimaryColor),
  menuSecondaryColor: colorOrNull(form.menuSecondaryColor),
  menuAccentColor: colorOrNull(form.menuAccentColor),
  menuBackgroundColor: colorOrNull(form.menuBackgroundColor),
  menuTextColor: colorOrNull(form.menuTextColor),
  menuFontFamily: strOrNull(form.menuFontFamily),
  menuLogoUrl: strOrNull(form.menuLogoUrl),
  menuHeroImageUrl: strOrNull(form.menuHeroImageUrl),
  menuBannerText: strOrNull(form.menuBannerText),
});

/** The colours that customers see: the branch's own, else those of the website. */
export function resolveStoreColors(form: StoreMenuForm, website: WebsiteConfig | undefined) {
  // Three brand colours fall from branch to website to a fixed default, and `||` lets an empty
  // string fall through as well. Background and text have no default here: they go in as
  // overrides, the branch's after the website's tokens so that they win, and an empty one spreads
  // nothing.
  const { primary, secondary, accent, background, text } = resolveThemeTokens({
    primaryColor: normalizeHex(form.menuPrimaryColor) || website?.primaryColor || '#16A34A',
    secondaryColor: normalizeHex(form.menuSecondaryColor) || website?.secondaryColor || '#0F172A',
    accentColor: normalizeHex(form.menuAccentColor) || website?.accentColor || '#F59E0B',
    overrides: {
      ...website?.themeTokens,
      ...(normalizeHex(form.menuBackgroundColor) && { background: form.menuBackgroundColor }),
      ...(normalizeHex(form.menuTextColor) && { text: form.menuTextColor }),
    },
  });
  return { primary, secondary, accent, background, text };
}

/**
 * The banner text has no fallback on the website, unlike the two pictures. Hiding the branch info
 * removes `branchName`, yet the same name still serves as the store's name when the website has
 * none.
 */
export const storePreviewOf = (
  form: StoreMenuForm,
  website: WebsiteConfig | undefined,
  branchName: string,
): StorePreviewRecord => ({
  ...resolveStoreColors(form, website),
  layout: form.menuLayoutStyle,
  showImages: form.menuShowImages,
  showDescriptions: form.menuShowDescriptions,
  showPrices: form.menuShowPrices,
  bannerText: form.menuBannerText,
  logoUrl: form.menuLogoUrl || website?.logoUrl || '',
  heroImageUrl: form.menuHeroImageUrl || website?.heroImageUrl || '',
  storeName: website?.businessName || branchName,
  branchName: form.menuShowBranchInfo ? branchName : undefined,
  orderEnabled: website?.onlineOrdersEnabled ?? false,
});

import { boolean, enums, type Infer, object, optional, size, string } from 'superstruct';
import { textLike } from '@/core/text/textLike';
import { readableTextOn } from './readableTextOn';

export const STOREFRONT_THEME_VERSION = 2;

export const HEX_COLOR = /^#(?:[\da-f]{6}|[\da-f]{8})$/i;

const overrideColor = optional(textLike(HEX_COLOR, 'Color hex inválido (#RRGGBB)'));

/** The layout switches of the "garden" template. */
export const gardenBlocksSchema = object({
  search: optional(boolean()),
  categories: optional(enums(['circles', 'chips', 'hidden'])),
  cards: optional(enums(['overlap', 'compact'])),
  detailPhoto: optional(boolean()),
});

export const storefrontThemeOverridesSchema = object({
  background: overrideColor,
  surface: overrideColor,
  text: overrideColor,
  muted: overrideColor,
  border: overrideColor,
  onPrimary: overrideColor,
  fontFamily: optional(size(string(), 0, 120)),
  /** A CSS length, such as "16px". */
  radius: optional(size(string(), 0, 20)),
  garden: optional(gardenBlocksSchema),
});

export type StorefrontThemeOverrides = Infer<typeof storefrontThemeOverridesSchema>;

export type StorefrontThemeInput = {
  primaryColor: string;
  secondaryColor: string;
  accentColor: string;
  overrides?: StorefrontThemeOverrides | null;
};

export function resolveThemeTokens({
  primaryColor,
  secondaryColor,
  accentColor,
  overrides,
}: StorefrontThemeInput) {
  return {
    version: STOREFRONT_THEME_VERSION,
    primary: primaryColor,
    onPrimary: overrides?.onPrimary ?? readableTextOn(primaryColor),
    secondary: secondaryColor,
    onSecondary: readableTextOn(secondaryColor),
    accent: accentColor,
    background: overrides?.background ?? '#f6f7f9',
    surface: overrides?.surface ?? '#ffffff',
    text: overrides?.text ?? '#18181b',
    muted: overrides?.muted ?? '#71717a',
    border: overrides?.border ?? '#e4e4e7',
    success: '#16a34a',
    danger: '#dc2626',
    fontFamily: overrides?.fontFamily ?? '',
    radius: overrides?.radius ?? '16px',
    ...(overrides?.garden && { garden: overrides.garden }),
  };
}

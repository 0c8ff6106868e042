import { z } from 'zod';
import { readableTextOn } from './readableTextOn';

export const STOREFRONT_THEME_VERSION = 2;

export const HEX_COLOR = /^#(?:[\da-f]{6}|[\da-f]{8})$/i;

const overrideColor = z.string().regex(HEX_COLOR, 'Color hex inválido (#RRGGBB)').optional();

/** The layout switches of the "garden" template. */
export const gardenBlocksSchema = z.strictObject({
  search: z.boolean().optional(),
  categories: z.enum(['circles', 'chips', 'hidden']).optional(),
  cards: z.enum(['overlap', 'compact']).optional(),
  detailPhoto: z.boolean().optional(),
});

export const storefrontThemeOverridesSchema = z.strictObject({
  background: overrideColor,
  surface: overrideColor,
  text: overrideColor,
  muted: overrideColor,
  border: overrideColor,
  onPrimary: overrideColor,
  fontFamily: z.string().max(120).optional(),
  /** A CSS length, such as "16px". */
  radius: z.string().max(20).optional(),
  garden: gardenBlocksSchema.optional(),
});

export type StorefrontThemeOverrides = z.infer<typeof storefrontThemeOverridesSchema>;

export type StorefrontThemeInput = {
  primaryColor: string;
  secondaryColor: string;
  accentColor: string;
  overrides?: StorefrontThemeOverrides | null;
};

export type StorefrontThemeTokens = ReturnType<typeof resolveThemeTokens>;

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

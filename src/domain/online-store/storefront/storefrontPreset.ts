import { z } from 'zod';
import {
  HEX_COLOR,
  type StorefrontThemeInput,
  storefrontThemeOverridesSchema,
} from './storefrontTheme';

export const STOREFRONT_PRESET_VERSION = 1;

export const STOREFRONT_TEMPLATE_IDS = [
  'classic',
  'market',
  'garden',
  'bistro',
  'brasa',
  'cantina',
  'atelier',
  'nori',
  'trattoria',
  'pulse',
  'aura',
] as const;

export const STOREFRONT_LAYOUT_STYLES = ['GRID', 'LIST', 'MAGAZINE'] as const;

const brandColor = z.string().regex(HEX_COLOR, 'Color hex de 6 u 8 dígitos (#RRGGBB o #RRGGBBAA)');

const shown = z.boolean().optional();

/**
 * A named bundle that businesses share. Unknown keys are refused where a typing error would change the
 * look unnoticed, and dropped where newer versions may add switches.
 */
export const storefrontPresetSchema = z.strictObject({
  id: z
    .string()
    .min(1)
    .max(60)
    .regex(/^[a-z0-9]([a-z0-9-]*[a-z0-9])?$/, 'kebab-case (a-z, 0-9, guiones)'),
  name: z.string().min(1).max(80),
  description: z.string().max(240).default(''),
  author: z.string().max(80).optional(),
  templateId: z.enum(STOREFRONT_TEMPLATE_IDS),
  layoutStyle: z.enum(STOREFRONT_LAYOUT_STYLES).default('GRID'),
  theme: z.object({
    primaryColor: brandColor,
    secondaryColor: brandColor,
    accentColor: brandColor,
    overrides: storefrontThemeOverridesSchema.optional(),
  }),
  display: z.object({ showImages: shown, showPrices: shown, showDescriptions: shown }).default({}),
  capabilities: z
    .object({ reviews: shown, delivery: shown, recommendations: shown, badges: shown })
    .default({}),
});

export type StorefrontPreset = z.infer<typeof storefrontPresetSchema>;

/** Throws for an invalid preset, so that a built-in one fails when it is loaded. */
export const definePreset = (preset: z.input<typeof storefrontPresetSchema>): StorefrontPreset =>
  storefrontPresetSchema.parse(preset);

export const presetThemeInput = ({ theme }: StorefrontPreset): StorefrontThemeInput => ({
  primaryColor: theme.primaryColor,
  secondaryColor: theme.secondaryColor,
  accentColor: theme.accentColor,
  overrides: theme.overrides ?? null,
});

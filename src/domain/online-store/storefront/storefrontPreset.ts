import {
  boolean,
  coerce,
  create,
  defaulted,
  enums,
  type Infer,
  object,
  optional,
  record,
  type Struct,
  size,
  string,
  unknown,
  validate,
} from 'superstruct';
import { textLike } from '@/core/text/textLike';
import {
  HEX_COLOR,
  type StorefrontThemeInput,
  storefrontThemeOverridesSchema,
} from './storefrontTheme';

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

const brandColor = textLike(HEX_COLOR, 'Color hex de 6 u 8 dígitos (#RRGGBB o #RRGGBBAA)');

const shown = optional(boolean());

/** Drops the keys that it doesn't know, as newer versions may add switches. */
const lenient = <Value, Schema extends object>(shape: Struct<Value, Schema>) =>
  coerce(shape, record(string(), unknown()), (given) =>
    Object.fromEntries(Object.entries(given).filter(([key]) => Object.hasOwn(shape.schema, key))),
  );

/**
 * A named bundle that businesses share. Unknown keys are refused where a typing error would change the
 * look unnoticed.
 */
export const storefrontPresetSchema = object({
  id: size(textLike(/^[a-z0-9]([a-z0-9-]*[a-z0-9])?$/, 'kebab-case (a-z, 0-9, guiones)'), 1, 60),
  name: size(string(), 1, 80),
  description: defaulted(size(string(), 0, 240), ''),
  author: optional(size(string(), 0, 80)),
  templateId: enums(STOREFRONT_TEMPLATE_IDS),
  layoutStyle: defaulted(enums(STOREFRONT_LAYOUT_STYLES), 'GRID'),
  theme: lenient(
    object({
      primaryColor: brandColor,
      secondaryColor: brandColor,
      accentColor: brandColor,
      overrides: optional(storefrontThemeOverridesSchema),
    }),
  ),
  display: defaulted(
    lenient(object({ showImages: shown, showPrices: shown, showDescriptions: shown })),
    {},
  ),
  capabilities: defaulted(
    lenient(object({ reviews: shown, delivery: shown, recommendations: shown, badges: shown })),
    {},
  ),
});

export type StorefrontPreset = Infer<typeof storefrontPresetSchema>;

type Defaulted = 'description' | 'layoutStyle' | 'display' | 'capabilities';
type PresetInput = Omit<StorefrontPreset, Defaulted> & Partial<Pick<StorefrontPreset, Defaulted>>;

/** Throws for an invalid preset, so that a built-in one fails when it is loaded. */
export const definePreset = (preset: PresetInput): StorefrontPreset =>
  create(preset, storefrontPresetSchema);

/** Null for a preset that breaks a rule: businesses publish their own. */
export const parsePreset = (value: unknown): StorefrontPreset | null =>
  validate(value, storefrontPresetSchema, { coerce: true })[1] ?? null;

export const presetThemeInput = ({ theme }: StorefrontPreset): StorefrontThemeInput => ({
  primaryColor: theme.primaryColor,
  secondaryColor: theme.secondaryColor,
  accentColor: theme.accentColor,
  overrides: theme.overrides ?? null,
});

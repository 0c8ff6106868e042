/**
 * Turns whatever a branch has stored into a complete receipt layout. `CHOICES` holds the allowed
 * values of each field; the type is derived from it and stored values are checked against it, so a
 * new value belongs there and a new field also needs a default.
 */
const EMPHASES = ['normal', 'bold', 'tall', 'big'] as const;
const SWITCH = [true, false] as const;

/** What a branch may choose about its receipts. */
const CHOICES = {
  businessNameEmphasis: EMPHASES,
  orderNumberShow: SWITCH,
  orderNumberEmphasis: EMPHASES,
  showCashier: SWITCH,
  showTaxLine: SWITCH,
  showFooter: SWITCH,
  logoAlign: ['left', 'center', 'right'],
  logoSize: ['S', 'M'],
  logoRenderMode: ['atkinson', 'dither', 'threshold'],
} as const;

export type ReceiptLayout = { [Field in keyof typeof CHOICES]: (typeof CHOICES)[Field][number] };

export const DEFAULT_RECEIPT_LAYOUT: ReceiptLayout = {
  businessNameEmphasis: 'bold',
  orderNumberShow: true,
  orderNumberEmphasis: 'tall',
  showCashier: true,
  showTaxLine: true,
  showFooter: true,
  logoAlign: 'center',
  logoSize: 'S',
  logoRenderMode: 'atkinson',
};

/** The tax line has a branch setting of its own, which holds over whatever was stored with the layout. */
export function resolveReceiptLayout(
  stored: unknown,
  { fallbackShowTaxLine }: { fallbackShowTaxLine?: boolean | null } = {},
): ReceiptLayout {
  // `Object(null)` is an empty object, so a missing layout leaves just the defaults.
  const chosen = Object.entries(Object(stored)).filter(([field, value]) => isChoice(field, value));
  return {
    ...DEFAULT_RECEIPT_LAYOUT,
    ...Object.fromEntries(chosen),
    showTaxLine: fallbackShowTaxLine ?? DEFAULT_RECEIPT_LAYOUT.showTaxLine,
  };
}

/**
 * The own-property check comes first: an unknown field has no list to search, and inherited names
 * like `toString` would lead to a function.
 */
const isChoice = (field: string, value: unknown) =>
  Object.hasOwn(CHOICES, field) &&
  CHOICES[field as keyof ReceiptLayout].some((choice) => choice === value);

import type { Rules } from './habits';

const ORDER = [
  ...['subtotal', 'taxTotal', 'discountTotal', 'depositTotal', 'total', 'amountPaid'],
  'promotionDiscount',
];

/** The amounts that clients take as text or as a number, by the first part of a path or of an event's name. */
const NUMBERS: Readonly<Record<string, readonly string[]>> = {
  branches: ['largeDiscountAmountThreshold', 'largeDiscountPercentThreshold'],
  'delivery-assignments': ['cashCollected', 'payoutOwed', 'netAmount'],
  'demand-forecast': ['confidence'],
  'gift-cards': ['balance', 'initialBalance', 'outstandingBalance'],
  locations: ['surchargeValue'],
  loyalty: [
    ...['unitAmount', 'pointValueAmount', 'cashbackPercent', 'cashbackBalance', 'multiplier'],
    ...['pointsValueClp', 'cashbackOutstanding', 'totalClp'],
  ],
  order: ORDER,
  'pos-orders': ORDER,
  'pos-sessions': ['openingFloat', 'expectedCash', 'countedCash', 'difference', 'amount'],
  'product-recipes': ['marginPercent'],
  production: ['delta'],
  products: ['defaultPrice', 'depositAmount'],
  reservations: ['depositAmount', 'noShowFeeAmount'],
  'tenant-settings': ['defaultTaxRate'],
};
/** All of their money. */
const FIGURES = ['home', 'reports'];
const QUANTITIES = ['quantityOnHand', 'reorderPoint', 'totalDelta'];

const DECIMAL = /^-?\d+\.\d+$/;
const NUMBER = /^-?\d+(\.\d+)?$/;
/** People may call a wine "7.50", and a release may be "1.10". */
const WORDS =
  /name|title|label|notes?$|reason|description|comment|code$|sku|identifier|^latest|supported$/i;
/** What a client has stored whole comes back as it was. */
const STORED = /Json$|^qrSheetLayout$/;

/** An answer or an event in the service's own way. `source` is its path, relative to the API, or the event's name. */
export function writeOut(
  { writesShortAmounts, leavesOutNulls }: Rules,
  source: string,
  body: unknown,
): unknown {
  if (!writesShortAmounts && !leavesOutNulls) return body;
  const [subject = ''] = source.split(/[/:]/);
  const numbers = NUMBERS[subject] ?? [];
  const isNumber = (name: string, text: string) =>
    numbers.includes(name)
      ? NUMBER.test(text)
      : FIGURES.includes(subject) && DECIMAL.test(text) && !QUANTITIES.includes(name);

  function writeText(name: string, text: string) {
    if (!writesShortAmounts || WORDS.test(name)) return text;
    if (isNumber(name, text)) return Number(text);
    return DECIMAL.test(text) ? text.replace(/\.?0+$/, '') : text;
  }
  function write(name: string, value: unknown): unknown {
    if (typeof value === 'string') return writeText(name, value);
    if (Array.isArray(value)) return value.map((one) => write(name, one));
    if (typeof value !== 'object' || value === null || STORED.test(name)) return value;
    const fields = Object.entries(value).filter(([, field]) => field !== null || !leavesOutNulls);
    return Object.fromEntries(fields.map(([key, field]) => [key, write(key, field)]));
  }
  return write('', body);
}

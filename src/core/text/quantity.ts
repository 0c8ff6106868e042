import { readDecimalEdit } from '../money/editNumber';
import { toDecimal, toSafeDecimal } from '../money/money';
import { formatDecimalMoneyInput } from '../money/moneyInput';

/**
 * Quantities as people here write them: "1.500" is one thousand five hundred, "1,5" is one and a half.
 * Screens hold them bare, as "1500" and "1.5"; "1." is one whose decimals are still to come.
 */
const MEASURES =
  /^(%|[mk]?g|grs?|gramos?|kgs?|kilos?|kilogramos?|[mcd]?l|lts?|litros?|cc|[mck]?m|mts?|metros?|m[23²³]|oz|onzas?|lbs?|libras?)\.?$/i;

/** Nobody weighs their thousandths, but people write "1.000 g" for a kilo. */
const SMALL_MEASURES = /^(m?g|grs?|gramos?|ml|cc|[cm]m)\.?$/i;

/**
 * "measure" has decimals, after a point, too. "pieces" should have none. "parts" are pieces that are also
 * used by half or quarter, and small measures. Of the last two, a third digit after a typed point tells that
 * it groups thousands; "1.250 kg" is little more than a kilo.
 */
export type QuantityKind = 'measure' | 'pieces' | 'parts';

/** What is weighed or measured has decimals; what is counted in pieces has none, unless used in parts. */
export function quantityKind(unit: string, inParts = false): QuantityKind {
  const name = unit.trim();
  if (SMALL_MEASURES.test(name)) return 'parts';
  if (MEASURES.test(name)) return 'measure';
  return inParts ? 'parts' : 'pieces';
}

/** The quantity in an edited text, which was `shown` before. */
export function readQuantity(text: string, shown: string, kind: QuantityKind) {
  const [start = '', ...decimals] = text.replace(/[^\d.,]/g, '').split(',');
  const typed = decimals.length > 0 ? `${start},${decimals.join('')}` : start;
  // The points that the field shows group thousands.
  const isMeasured = kind === 'measure' && !shown.includes('.') && /^\d*\.\d*$/.test(typed);
  return readDecimalEdit(isMeasured ? typed.replace('.', ',') : typed, shown);
}

/** "1.000 kg" is one kilo on a scale and a thousand on an order: of a measure, a point doesn't tell. */
export const couldBeThousands = (typed: string) => /^[1-9]\d{0,2}\.\d{3}$/.test(typed);

export const NOT_IN_PARTS = 'Va un número entero.';

/** Pieces have no decimals. Nothing typed has none either. */
export const isWhole = (typed: string) => !/\.0*[1-9]/.test(typed);

/** What stays of a typed value when its kind changes: nothing of "12.5" percent, since pesos have no decimals. */
export const valueForKind = (kind: string, value: string) =>
  kind !== 'FIXED' ? value : isWhole(value) ? value.replace(/\..*/, '') : '';

/** A quantity as it is sent: "1." gives "1", ",5" gives "0.5". Empty when nothing was typed. */
export const plainQuantity = (typed: string) =>
  /\d/.test(typed) ? toDecimal(typed).toFixed() : '';

/** A stored quantity as people read it: "1500.250" gives "1.500,25". */
export const formatQuantity = (quantity: string | number) =>
  formatDecimalMoneyInput(toSafeDecimal(quantity).toFixed());

/** Other units are abbreviations, or words of people's own. */
const PLURALS: Readonly<Record<string, string>> = { unidad: 'unidades', caja: 'cajas' };

/** The unit as it is said after the quantity. */
export const unitAfter = (quantity: string | number, unit: string) =>
  toSafeDecimal(quantity).abs().eq(1) ? unit : (PLURALS[unit] ?? unit);

/** "48 unidades", "1 caja", "2,5 kg". */
export const withUnit = (quantity: string | number, unit: string) =>
  `${formatQuantity(quantity)} ${unitAfter(quantity, unit)}`.trim();

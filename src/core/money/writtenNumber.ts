import { plainText } from '../text/plainText';
import { toDecimal } from './money';

/** Numbers as people write them on paper: "1/2", "1 ½", "$ 1.200.-", "3 kg". */

const FRACTIONS: Readonly<Record<string, string>> = {
  '½': '1/2',
  '¼': '1/4',
  '¾': '3/4',
  '⅓': '1/3',
  '⅔': '2/3',
  '⅛': '1/8',
  '⅜': '3/8',
  '⅝': '5/8',
  '⅞': '7/8',
};

const FRACTION_SIGN = /[½¼¾⅓⅔⅛⅜⅝⅞]/g;

/** More of them are an unending fraction, which would be kept as another number than the written one. */
const MOST_DECIMALS = 4;

const beforeNumber = (text: string) => /^[^\d.,½¼¾⅓⅔⅛⅜⅝⅞]*/.exec(text)?.[0] ?? '';

/** With the hyphen of a keyboard, or with one of the signs that are copied from documents. */
export const hasMinus = (text: string) => /[-−–]/.test(beforeNumber(text));

export const withoutMinus = (text: string) => text.slice(beforeNumber(text).length);

/** Nothing follows its first digit but digits and their marks. */
export const isPlain = (text: string) => /^[\d.,]*$/.test(withoutMinus(text));

export type Written =
  /** Digits and their marks. */
  | { digits: string }
  /** Canonical, with "." before the decimals. */
  | { fraction: string }
  | { problem: string; isBegun?: boolean };

/**
 * What is written is never guessed at: two numbers with a sign between them are not one, and "10 mil" or
 * "500 g" are another number than their digits where something else is counted than `unit`.
 */
export function readWritten(text: string, unit?: string): Written {
  const spelled = withoutMinus(text).replace(FRACTION_SIGN, (sign) => ` ${FRACTIONS[sign]}`);
  const [, number = '', rest = ''] = /^(.*\d[.,]?)(.*)$/s.exec(spelled) ?? [];
  // What can only stand between two numbers waits for the second one. "18+" is complete.
  const open = /[/⁄*×÷:=]/.exec(rest)?.[0];
  if (open) return { problem: onlyOne(open), isBegun: true };
  const word = rest.replace(/^[\s.$+\-−–]+|[\s.$+\-−–]+$/g, '');
  if (word && !isUnit(word, unit)) return { problem: notIn(word, unit) };
  const digits = number.replace(/\s/g, '');
  if (/^[\d.,]*$/.test(digits)) return { digits };
  const parts = /^\s*(?:(\d+)\s+)?(\d+)\s*[/⁄]\s*(\d+)$/.exec(number);
  if (parts && Number(parts[2]) < Number(parts[3])) return readFraction(parts);
  return { problem: onlyOne(/[^\d.,\s]+/.exec(number)?.[0] ?? '') };
}

function readFraction([, whole = '0', part = '', of = '']: readonly string[]): Written {
  const value = toDecimal(part).div(of).plus(whole);
  if (value.decimalPlaces() <= MOST_DECIMALS) return { fraction: value.toFixed() };
  const near = value.toDecimalPlaces(3).toFixed().replace('.', ',');
  return { problem: `Escribilo con decimales, como ${near}.` };
}

const SAME_UNITS = [
  ['kg', 'kilo', 'kilogramo'],
  ['g', 'gr', 'gramo'],
  ['l', 'lt', 'litro'],
  ['ml', 'cc'],
  ['un', 'ud', 'unidad'],
  ['%', 'por ciento'],
  ['hora', 'hr', 'h'],
  ['minuto', 'min'],
  ['punto', 'pto', 'pt'],
];

/** "10 mil" and "5 lucas" are thousands, "12 MM" are millions, and "3 UF" or "20 USD" no pesos. */
const COUNTS_ANEW = [
  ...['mil', 'millon', 'luca', 'palo', 'k', 'm', 'mm', 'docena'],
  ...['uf', 'utm', 'usd', 'us', 'dolar', 'euro'],
];

const singular = (word: string) => plainText(word).replace(/^(..+?)e?s$/, '$1');

/** What a field without a unit counts says its label: "6 personas", "18 años", "3.500 pesos". */
function isUnit(word: string, unit?: string) {
  const name = singular(word);
  if (!unit) return ![...COUNTS_ANEW, ...SAME_UNITS.flat()].includes(name);
  // Also while it is typed, and in the plural.
  const isOneOf = (names: readonly string[], one: string) =>
    names.some((known) => known.startsWith(singular(one)));
  const names = SAME_UNITS.find((same) => same.includes(singular(unit))) ?? [];
  return isOneOf([plainText(unit), ...names], name);
}

const notIn = (word: string, unit?: string) =>
  unit ? `Va en ${unit}, no en “${word}”.` : `Escribí el número completo, sin “${word}”.`;

const onlyOne = (sign: string) => `Escribí un solo número, sin “${sign}”.`;

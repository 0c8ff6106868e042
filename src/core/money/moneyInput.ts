/**
 * Amounts while they are typed: people see "2.480,5", screens hold the canonical "2480.5".
 * The separator groups thousands; the decimal mark is the other one of "." and ",".
 */
const decimalMarkFor = (separator: string) => (separator === '.' ? ',' : '.');

const digitsOf = (text: string) => text.replace(/[^0-9]/g, '');

const group = (digits: string, separator: string) =>
  digits.replace(/\B(?=(\d{3})+$)/g, () => separator);

const withoutLeadingZeros = (digits: string) => digits.replace(/^0+(?=\d)/, '');

export const normalizeMoneyInput = digitsOf;

export function formatMoneyInput(value: string | number, separator = '.') {
  const text = String(value).trim();
  return (text.startsWith('-') ? '-' : '') + group(digitsOf(text), separator);
}

function splitSign(text: string) {
  const trimmed = text.trim();
  return trimmed.startsWith('-') ? (['-', trimmed.slice(1)] as const) : (['', trimmed] as const);
}

export function formatDecimalMoneyInput(value: string | number, separator = '.') {
  const [sign, amount] = splitSign(String(value));
  const [integer = '', decimals] = amount.split('.');
  const grouped = sign + group(digitsOf(integer), separator);
  if (decimals === undefined) return grouped;
  return grouped + decimalMarkFor(separator) + digitsOf(decimals);
}

/** Where the decimals start: "1.5" and "0.500" have typed ones, "1.500" is a grouped thousand. */
function decimalCut(text: string, separator: string) {
  const mark = text.lastIndexOf(decimalMarkFor(separator));
  if (mark >= 0) return mark;
  const grouping = text.lastIndexOf(separator);
  const isTyped =
    grouping >= 0 &&
    (digitsOf(text.slice(grouping)).length <= 2 || /^0*$/.test(text.slice(0, grouping)));
  return isTyped ? grouping : -1;
}

export function normalizeDecimalMoneyInput(text: string, separator = '.') {
  const [sign, amount] = splitSign(text);
  const cut = decimalCut(amount, separator);
  if (cut < 0) return sign + withoutLeadingZeros(digitsOf(amount));
  const integer = withoutLeadingZeros(digitsOf(amount.slice(0, cut)));
  return `${sign}${integer}.${digitsOf(amount.slice(cut + 1))}`;
}

function isPartRemoved(text: string, previous: string) {
  if (text.length >= previous.length) return false;
  let kept = 0;
  while (kept < text.length && text[kept] === previous[kept]) kept += 1;
  return previous.endsWith(text.slice(kept));
}

type Edit = { text: string; value: string };

/**
 * The text that an edit would have made of what the field shows. A quick second key is added to what the
 * first one left, before the field has drawn its answer to that: `last` is the edit before, if any.
 */
export function editOfShown(text: string, shown: string, last: Edit | null, value: string) {
  if (text.startsWith(shown) || shown.startsWith(text)) return text;
  if (!last?.text || last.value !== value) return text;
  if (text.startsWith(last.text)) return shown + text.slice(last.text.length);
  if (last.text.startsWith(text)) return shown.slice(0, text.length - last.text.length);
  return text;
}

/**
 * "1.500" without its last character reads "1.50": after a deletion the marks left over still group,
 * whatever stands behind them.
 */
export function readDecimalEdit(text: string, shown: string, separator = '.') {
  const typed = isPartRemoved(text, shown) ? text.replaceAll(separator, '') : text;
  return normalizeDecimalMoneyInput(typed, separator);
}

/**
 * Pesos have two decimals at most: the third digit after a typed point tells that it groups thousands, or
 * "8.000" would be 8 pesos.
 */
export function readDecimalMoneyEdit(text: string, shown: string, separator = '.') {
  const value = readDecimalEdit(text, shown, separator);
  const isTypedOn =
    text.length > shown.length &&
    text.startsWith(shown) &&
    shown.includes(decimalMarkFor(separator));
  return isTypedOn ? value.replace(/^(-?[1-9]\d*)\.(\d{3})$/, '$1$2') : value;
}

export function readWholeEdit(text: string, allowNegative: boolean) {
  const sign = allowNegative && text.trimStart().startsWith('-') ? '-' : '';
  return sign + withoutLeadingZeros(digitsOf(text));
}

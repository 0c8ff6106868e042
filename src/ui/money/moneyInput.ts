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

/** Where the decimals start: "1.5" is a typed decimal, "1.500" a grouped thousand. */
function decimalCut(text: string, separator: string) {
  const mark = text.lastIndexOf(decimalMarkFor(separator));
  if (mark >= 0) return mark;
  const grouping = text.lastIndexOf(separator);
  const isTyped = grouping >= 0 && digitsOf(text.slice(grouping)).length <= 2;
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

/**
 * "1.500" without its last character reads "1.50": after a deletion the marks left over
 * still group, whatever stands behind them. `previous` are the texts that the edit may
 * have started from.
 */
export function readDecimalEdit(text: string, previous: readonly string[], separator = '.') {
  const isDeletion = previous.some((shown) => isPartRemoved(text, shown));
  const typed = isDeletion ? text.replaceAll(separator, '') : text;
  return normalizeDecimalMoneyInput(typed, separator);
}

export function readWholeEdit(text: string, allowNegative: boolean) {
  const sign = allowNegative && text.trimStart().startsWith('-') ? '-' : '';
  return sign + withoutLeadingZeros(digitsOf(text));
}

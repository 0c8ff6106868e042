/**
 * Amounts while they are typed: people see "2.480,5", screens hold the canonical "2480.5".
 * The separator groups thousands; the decimal mark is the other one of "." and ",".
 */
export const decimalMarkFor = (separator: string) => (separator === '.' ? ',' : '.');

export const digitsOf = (text: string) => text.replace(/[^0-9]/g, '');

/**
 * Inserts the separator wherever a multiple of three digits remains: "2480135" gives "2.480.135".
 * Passed as a function, it is taken literally even if it contains "$".
 */
const group = (digits: string, separator: string) =>
  digits.replace(/\B(?=(\d{3})+$)/g, () => separator);

/**
 * The last digit stays: "007" gives "7" and "000" gives "0".
 */
export const withoutLeadingZeros = (digits: string) => digits.replace(/^0+(?=\d)/, '');

export const normalizeMoneyInput = digitsOf;

export function formatMoneyInput(value: string | number, separator = '.') {
  const text = String(value).trim();
  return (text.startsWith('-') ? '-' : '') + group(digitsOf(text), separator);
}

export function splitSign(text: string) {
  const trimmed = text.trim();
  return trimmed.startsWith('-') ? (['-', trimmed.slice(1)] as const) : (['', trimmed] as const);
}

export function formatDecimalMoneyInput(value: string | number, separator = '.') {
  const [sign, amount] = splitSign(String(value));
  const [integer = '', decimals] = amount.split('.');
  const grouped = sign + group(digitsOf(integer), separator);
  // "12" has no decimals, while "12." has empty ones and keeps its mark, so that typing can go on.
  if (decimals === undefined) return grouped;
  return grouped + decimalMarkFor(separator) + digitsOf(decimals);
}

/** Where the decimals start: "1.5" and "0.500" have typed ones, "1.500" is a grouped thousand. */
function decimalCut(text: string, separator: string) {
  const mark = text.lastIndexOf(decimalMarkFor(separator));
  if (mark >= 0) return mark;
  const grouping = text.lastIndexOf(separator);
  // Without a decimal mark, the last separator counts as one if at most two digits follow or only
  // zeros precede it: "2.480.75" is cut before "75".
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
  // The "." is written even when no decimals follow yet: "12," gives "12.".
  return `${sign}${integer}.${digitsOf(amount.slice(cut + 1))}`;
}

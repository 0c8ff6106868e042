import { hasMinus, isPlain, readWritten, withoutMinus } from './writtenNumber';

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

/** What stays of a typed value when its kind changes: pesos have no decimals, or "12.5" would read 125. */
export const valueForKind = (kind: string, value: string) =>
  kind === 'FIXED' ? value.replace(/\..*/, '') : value;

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

/** How much of the beginning an edit left alone. */
function keptStart(text: string, previous: string) {
  let kept = 0;
  while (kept < text.length && text[kept] === previous[kept]) kept += 1;
  return kept;
}

const isPartRemoved = (text: string, previous: string) =>
  text.length < previous.length && previous.endsWith(text.slice(keptStart(text, previous)));

/** The last edit of a field. */
export type Edit = {
  text: string;
  value: string;
  /** The decimal mark that the field shows was typed as the other one, and may turn out to group. */
  isMarkOpen: boolean;
  /** Typed after the decimal mark that has ended a whole number: decimals, which it has none of. */
  leftOut?: string;
  /** Thousands are grouped by hand, so that the next point groups, too. */
  isGrouping?: boolean;
  /** The field shows `text` for now: it holds more than digits, and began with this number. */
  written?: Pick<Field, 'value' | 'shown'>;
  /** Why `text` is no number for this field, whose `value` is empty until it is one. */
  problem?: string;
  /** The problem may be gone with the next key. */
  isBegun?: boolean;
};

/**
 * The text that an edit would have made of what the field shows. A quick second key is added to what the
 * first one left, before the field has drawn its answer to that: `last` is the edit before, if any.
 */
function editOfShown(text: string, shown: string, last: Edit | null) {
  if (text.startsWith(shown) || shown.startsWith(text)) return text;
  // More than one character was pasted over the others.
  if (!last?.text || Math.abs(text.length - last.text.length) !== 1) return text;
  if (text.startsWith(last.text)) return shown + text.slice(-1);
  if (last.text.startsWith(text)) return shown.slice(0, -1);
  return text;
}

/** "12,900.00" and "1,200,000", as spreadsheets and invoices in English have them. */
const IN_ENGLISH = /^\D*\d{1,3}((,\d{3})+\.\d+|(,\d{3}){2,})\D*$/;

/** "12.900" and "1.200.000". In "8990.5" and "0.500" the point begins the decimals. */
const GROUPED = /^\D*[1-9]\d{0,2}(\.\d{3})+\D*$/;

/** Of a pasted amount. Nobody types one like that, and a stray point would make thousands of its decimals. */
function withLocalMarks(text: string, shown: string, separator: string) {
  const isTyped = shown !== '' && (text.startsWith(shown) || isPartOfShown(text, shown, separator));
  if (separator !== '.' || isTyped) return text;
  if (IN_ENGLISH.test(text)) return text.replaceAll(',', '').replace('.', ',');
  const hasLocalMarks = text.includes(',') || GROUPED.test(text);
  return hasLocalMarks ? text : text.replace(/\.(?=[^.]*$)/, ',');
}

/**
 * "12,900" as whole pesos: many number pads have a comma where the point should be, and nobody writes thousandths
 * of a peso.
 */
const GROUPED_BY_COMMA = /^\D*[1-9]\d{0,2}(,\d{3})+\D*$/;

const keepsMark = (mark: string, text: string, shown: string) =>
  shown.slice(0, keptStart(text, shown)).includes(mark);

const reversed = (text: string) => [...text].reverse().join('');

/** Only a part of what the field shows was typed over, added or deleted, and a point beside it still groups. */
const isPartOfShown = (text: string, shown: string, separator: string) =>
  keepsMark(separator, text, shown) || keepsMark(separator, reversed(text), reversed(shown));

type Field = {
  value: string;
  shown: string;
  /** The value of an edited text, which was `shown` before. */
  read: (text: string, shown: string) => string;
  separator?: string;
  allowNegative?: boolean;
  /** Why it takes no fractions, if it doesn't. */
  wholeOnly?: string;
  /** What it counts, unless that is pesos. */
  unit?: string;
};

const NOT_NEGATIVE = 'No puede ser negativo.';

/** A number is kept as it was typed or not at all: what makes another one of its digits is never dropped. */
export function editNumber(text: string, field: Field, before: Edit | null): Edit {
  const last = before?.value === field.value ? before : null;
  const isNegative = hasMinus(text);
  const start = last?.written ?? { value: field.value, shown: field.shown };
  if (isNegative && !field.allowNegative) return refused(text, start, { problem: NOT_NEGATIVE });
  const sign = isNegative ? '-' : '';
  if (!isPlain(text)) return editWritten(text, { ...field, ...start }, last, sign);
  const typed = isNegative ? sign + withoutMinus(text) : text;
  if (!last?.written) return editDigits(typed, field, last);
  if (typed === start.shown) return editDigits(typed, { ...field, ...start }, null);
  const digits = withoutOldGroups(typed, start.shown, field.separator);
  return editDigits(digits, { ...field, ...NOTHING }, null);
}

const NOTHING = { value: '', shown: '' };

const refused = (
  text: string,
  written: Edit['written'],
  why: Pick<Edit, 'problem' | 'isBegun'>,
): Edit => ({ text, value: '', isMarkOpen: false, written, ...why });

/** The last point of "$ 1.200.-" begins no decimals. */
const withoutOpenMark = (edit: Edit): Edit => ({ ...edit, value: edit.value.replace(/\.$/, '') });

function editWritten(text: string, field: Field, last: Edit | null, sign: string): Edit {
  const { value, shown, separator, wholeOnly, unit } = field;
  const read = readWritten(withoutOldGroups(text, shown, separator), unit);
  const written = { value, shown };
  if ('problem' in read) return refused(text, written, read);
  if ('fraction' in read && wholeOnly) return refused(text, written, { problem: wholeOnly });
  const edit =
    'fraction' in read
      ? { text, value: sign + read.fraction, isMarkOpen: false }
      : withoutOpenMark(editDigits(sign + read.digits, { ...field, ...NOTHING }, null));
  // What was pasted is complete, and shows as it was understood.
  const isKey = Math.abs(text.length - (last?.written ? last.text : shown).length) <= 1;
  return isKey ? { ...edit, text, written } : edit;
}

/**
 * A field shows "8." as "8,". What follows has to be read with the point that was typed: "8.000" are
 * thousands, while "8,000" has decimals.
 */
function editDigits(
  text: string,
  { shown, read, separator = '.' }: Field,
  last: Edit | null,
): Edit {
  const mark = decimalMarkFor(separator);
  const edited = withLocalMarks(editOfShown(text, shown, last), shown, separator);
  if (last?.leftOut !== undefined && edited.startsWith(shown)) {
    const isAhead = text.length > last.text.length && text.startsWith(last.text);
    return leaveOut(text, text.slice(isAhead ? last.text.length : shown.length), last);
  }
  const isShortened = edited !== shown && shown.startsWith(edited);
  const wasOpen = last?.isMarkOpen ?? false;
  const typed =
    wasOpen && edited.startsWith(shown)
      ? shown.replace(mark, separator) + edited.slice(shown.length)
      : edited;
  const amount = read(typed, shown);
  const isWhole = amount !== '' && !amount.includes('.');
  const isCommaPoint = isWhole && separator === '.' && GROUPED_BY_COMMA.test(typed);
  const next = isCommaPoint ? read(typed.replaceAll(',', ''), shown) : amount;
  const isPoint = edited === shown + separator;
  const isGrouping = last?.isGrouping ?? false;
  // Whoever groups by hand has begun before the fourth digit.
  const isDecimalPoint = isPoint && !isGrouping && digitsOf(shown).length > 3;
  return {
    text,
    value: next,
    isMarkOpen: isShortened ? wasOpen : !typed.includes(mark) && !isDecimalPoint,
    leftOut: isWhole && (edited === shown + mark || isDecimalPoint) ? '' : undefined,
    isGrouping: next !== '' && (isGrouping || (isPoint && !isDecimalPoint)),
  };
}

/** Three digits behind the mark show that it groups, as in "3,500". */
function leaveOut(text: string, keys: string, last: Edit): Edit {
  const leftOut = last.leftOut + digitsOf(keys);
  const mayGroup = last.isGrouping || digitsOf(last.value).length <= 3;
  const isGroup = leftOut.length === 3 && mayGroup && Number(last.value) !== 0;
  if (!isGroup) return { ...last, text, leftOut };
  return { text, value: last.value + leftOut, isMarkOpen: false, isGrouping: true };
}

/**
 * "1.500" without its last character reads "1.50", and with "7" in place of its last two "1.57": the marks
 * left over still group, whatever stands behind them.
 */
function withoutOldGroups(text: string, shown: string, separator = '.') {
  const end = isPartRemoved(text, shown) ? text.length : keptStart(text, shown);
  return text.slice(0, end).replaceAll(separator, '') + text.slice(end);
}

export const readDecimalEdit = (text: string, shown: string, separator = '.') =>
  normalizeDecimalMoneyInput(withoutOldGroups(text, shown, separator), separator);

/** Whole pesos: the decimals of "12.900,00" are left out. */
export function readWholeEdit(text: string, shown: string, allowNegative = false, separator = '.') {
  const sign = allowNegative && text.trimStart().startsWith('-') ? '-' : '';
  const [amount = ''] = withoutOldGroups(text, shown, separator).split(decimalMarkFor(separator));
  return sign + withoutLeadingZeros(digitsOf(amount));
}

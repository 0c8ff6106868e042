import {
  decimalMarkFor,
  digitsOf,
  normalizeDecimalMoneyInput,
  splitSign,
  withoutLeadingZeros,
} from './moneyInput';
import { hasMinus, isPlain, readWritten, withoutMinus } from './writtenNumber';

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

const keepsMark = (mark: string, text: string, shown: string) =>
  shown.slice(0, keptStart(text, shown)).includes(mark);

const reversed = (text: string) => [...text].reverse().join('');

/** Only a part of what the field shows was typed over, added or deleted, and a point beside it still groups. */
const isPartOfShown = (text: string, shown: string, separator: string) =>
  keepsMark(separator, text, shown) || keepsMark(separator, reversed(text), reversed(shown));

type Field = {
  value: string;
  shown: string;
  /** The value of an edited text, which was `shown` before, where it isn't read like an amount. */
  read?: (text: string, shown: string) => string;
  separator?: string;
  allowNegative?: boolean;
  /** Why it takes no decimals, if it doesn't. */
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
  const bare = sign + withoutMinus(text);
  if (field.wholeOnly) return editWhole(bare, { ...field, ...start }, last);
  const typed = isNegative ? bare : text;
  if (!last?.written) {
    const isAdded = typed.startsWith(field.shown) && !last?.isMarkOpen;
    if (isAdded && goesOnAfterDecimals(typed, field)) return refused(text, start, ONE_COMMA);
    return editDigits(typed, field, last);
  }
  if (typed === start.shown) return editDigits(typed, { ...field, ...start }, null);
  const digits = withoutOldGroups(typed, start.shown, field.separator);
  if (goesOnAfterDecimals(digits, field)) return refused(text, start, ONE_COMMA);
  return editDigits(digits, { ...field, ...NOTHING }, null);
}

/** "12,5,3" is no number. "1,200." may become "1,200.50", as in English. */
const goesOnAfterDecimals = (text: string, { separator = '.' }: Field) =>
  separator === '.' && /,\d+[.,]/.test(text) && !IN_ENGLISH.test(text);

const ONE_COMMA = { problem: 'Va una sola coma, antes de los decimales.', isBegun: true };

const NOTHING = { value: '', shown: '' };

const refused = (
  text: string,
  written: Edit['written'],
  why: Pick<Edit, 'problem' | 'isBegun'>,
): Edit => ({ text, value: '', isMarkOpen: false, written, ...why });

/** The last point of "$ 1.200.-" begins no decimals. */
const withoutOpenMark = (edit: Edit): Edit => ({ ...edit, value: edit.value.replace(/\.$/, '') });

/** What was pasted is complete, and shows as it was understood. */
const isKey = (text: string, shown: string, last: Edit | null) =>
  Math.abs(text.length - (last?.written ? last.text : shown).length) <= 1;

function editWritten(text: string, field: Field, last: Edit | null, sign: string): Edit {
  const { value, shown, separator, unit } = field;
  const read = readWritten(withoutOldGroups(text, shown, separator), unit);
  const written = { value, shown };
  if ('problem' in read) return refused(text, written, read);
  const edit = editOf(read, sign, field);
  if (!edit) return refused(text, written, { problem: field.wholeOnly });
  return { ...edit, text, ...(isKey(text, shown, last) && { written }) };
}

/** Undefined for decimals that the field doesn't take. */
function editOf(read: { digits: string } | { fraction: string }, sign: string, field: Field) {
  const exactly = (amount: string): Edit => ({ text: '', value: sign + amount, isMarkOpen: false });
  if (field.wholeOnly) {
    const whole = 'digits' in read ? wholeOf(read.digits) : undefined;
    return whole === undefined ? undefined : exactly(whole);
  }
  if ('fraction' in read) return exactly(read.fraction);
  return withoutOpenMark(editDigits(sign + read.digits, { ...field, ...NOTHING }, null));
}

/** "12.900" and, since many number pads have a comma where the point should be, "12,900". */
const GROUPED_EITHER_WAY = /^[1-9]\d{0,2}((\.\d{3})+|(,\d{3})+)$/;

/** The next keys may still group its thousands. */
const BEGINS_GROUP = /^[1-9]\d{0,2}((\.\d{3})*\.|(,\d{3})*,)\d{0,2}$/;

/** The digits of a whole number, of which "1.200,00" and "1.200." are one. Undefined where some would get lost. */
function wholeOf(text: string) {
  const amount = GROUPED_EITHER_WAY.test(text) ? text : text.replace(/[.,]0*$/, '');
  const isWhole = /^\d+$/.test(amount) || GROUPED_EITHER_WAY.test(amount);
  return isWhole ? withoutLeadingZeros(digitsOf(amount)) : undefined;
}

/** A mark that was typed by hand stays until it is clear whether it groups or begins decimals. */
function editWhole(text: string, field: Field, last: Edit | null): Edit {
  const { value, shown, separator = '.', wholeOnly } = field;
  const edited = last?.written ? text : editOfShown(text, shown, last);
  const added = edited.startsWith(shown) ? edited.slice(shown.length) : '';
  // Whoever groups by hand has begun before the fourth digit: the point of "8990.500" begins decimals.
  const isGrouping = last?.isGrouping ?? false;
  // "1,200" shows as "1.200" by now, and its next comma groups like the first one.
  const comma = decimalMarkFor(separator);
  if (isGrouping && added === comma && last?.text.includes(comma)) {
    return editWhole(shown + separator, field, last);
  }
  const isGroupedOn = isGrouping && /[.,]/.test(added);
  const typed = isGroupedOn ? edited : withoutOldGroups(edited, shown, separator);
  const [sign, amount] = splitSign(typed);
  const isMarked = /[.,]/.test(amount);
  const whole = amount && wholeOf(amount);
  const written = { value, shown };
  const isTyped = isKey(text, shown, last);
  if (whole === undefined) {
    const isBegun = isTyped && (BEGINS_GROUP.test(amount) || /^[.,]$/.test(amount));
    return { ...refused(text, written, { problem: wholeOnly, isBegun }), isGrouping };
  }
  const isGrouped = GROUPED_EITHER_WAY.test(amount);
  const edit = { text, value: sign + whole, isMarkOpen: false };
  return isMarked && !isGrouped && isTyped
    ? { ...edit, written, isGrouping }
    : { ...edit, isGrouping: whole !== '' && (isGrouping || isGrouped) };
}

/**
 * A field shows "8." as "8,". What follows has to be read with the point that was typed: "8.000" are
 * thousands, while "8,000" has decimals.
 */
function editDigits(text: string, field: Field, last: Edit | null): Edit {
  const { shown, separator = '.' } = field;
  const read = field.read ?? ((typed) => readDecimalEdit(typed, shown, separator));
  const mark = decimalMarkFor(separator);
  const edited = withLocalMarks(editOfShown(text, shown, last), shown, separator);
  const isShortened = edited !== shown && shown.startsWith(edited);
  const wasOpen = last?.isMarkOpen ?? false;
  const typed =
    wasOpen && edited.startsWith(shown)
      ? shown.replace(mark, separator) + edited.slice(shown.length)
      : edited;
  const value = read(typed, shown);
  const isPoint = edited === shown + separator;
  const isGrouping = last?.isGrouping ?? false;
  // Whoever groups by hand has begun before the fourth digit.
  const isDecimalPoint = isPoint && !isGrouping && digitsOf(shown).length > 3;
  return {
    text,
    value,
    isMarkOpen: isShortened ? wasOpen : !typed.includes(mark) && !isDecimalPoint,
    isGrouping: value !== '' && (isGrouping || (isPoint && !isDecimalPoint)),
  };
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

import type { VALUE_FIELDS } from '@/domain/branches/valueFields';

export type ValueKind = (typeof VALUE_FIELDS)[number]['kind'];

/** Whether an edited value says the same as the stored one, which may have come as text. */
export function isSameSetting(edited: unknown, stored: unknown): boolean {
  if (edited === stored) return true;
  if (isMissing(edited) || isMissing(stored)) return isMissing(edited) && isMissing(stored);
  if (Array.isArray(edited) || Array.isArray(stored)) {
    return JSON.stringify(edited) === JSON.stringify(stored);
  }
  const numbers = [edited, stored].map(toNumber);
  return numbers.some(Number.isNaN) ? String(edited) === String(stored) : numbers[0] === numbers[1];
}

const isMissing = (value: unknown) => value === null || value === undefined;

const toNumber = (value: unknown) =>
  typeof value === 'boolean' || value === '' ? Number.NaN : Number(value);

export function toFieldText(stored: unknown): string {
  if (isMissing(stored)) return '';
  return Array.isArray(stored) ? stored.join(', ') : String(stored);
}

/** "5" and "05:00". Undefined for what is no full hour of the day, such as "5,30" or "6 pm". */
export function typedHour(text: string) {
  const [, hour] = /^(\d{1,2})(?::00)?$/.exec(text.trim()) ?? [];
  return hour !== undefined && Number(hour) <= 23 ? Number(hour) : undefined;
}

/** What is sent for a typed text. An amount that makes no sense is no amount. */
export function toPayloadValue(kind: ValueKind, typed: string) {
  const text = typed.trim();
  if (kind === 'percent-list') return percentsIn(text);
  if (!text) return null;
  if (kind === 'text') return text;
  const value =
    kind === 'int' ? Number.parseInt(text, 10) : Number.parseFloat(text.replace(',', '.'));
  return Number.isFinite(value) && value >= 0 ? value : null;
}

const isPercent = (value: number) => value >= 1 && value <= 100;

const percentsIn = (text: string) => [...new Set(listed(text).map(Number))].filter(isPercent);

/** "12,5" is no 12 and 5, while "10,15" is a list in a hurry. */
const WITH_DECIMALS = /\d,\d(?!\d)/;

const listed = (text: string) =>
  text
    .replace(/\s*%/g, '')
    .split(/[\s,;]+(?:y\s+)?/)
    .filter(Boolean);

/** Why a typed list would be kept as another one. */
export function problemOfPercents(text: string) {
  const isKept =
    !WITH_DECIMALS.test(text) &&
    listed(text).every((one) => /^\d+$/.test(one) && isPercent(Number(one)));
  return isKept ? undefined : 'Van enteros de 1 a 100, con coma y espacio entre uno y otro.';
}

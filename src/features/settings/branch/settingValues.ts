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

const percentsIn = (text: string) =>
  [...new Set(text.match(/\d+/g)?.map(Number))].filter((percent) => percent >= 1 && percent <= 100);

import { hashKey } from '@tanstack/react-query';

/** Whether a record of the server is as a write wants it. */
export const holdsFields = <Row extends object>(row: Row, wanted: object) =>
  Object.entries(wanted).every(([name, value]) => isSame(row[name as keyof Row], value));

const AMOUNT = /^-?\d+(\.\d+)?$/;

/** What was left out comes back as null, filled in or not at all, and amounts with other decimals or as numbers. */
function isSame(stored: unknown, wanted: unknown): boolean {
  if (stored == null || wanted == null) return (stored ?? null) === (wanted ?? null);
  if (Array.isArray(stored) && Array.isArray(wanted)) {
    return stored.length === wanted.length && wanted.every((one, at) => isSame(stored[at], one));
  }
  if (typeof stored === 'object' && typeof wanted === 'object') return holdsFields(stored, wanted);
  return areAmounts(stored, wanted)
    ? Number(stored) === Number(wanted)
    : hashKey([stored]) === hashKey([wanted]);
}

/** Two texts without decimals may be codes, and "007" is not "7". */
function areAmounts(...values: unknown[]): boolean {
  const texts = values.map(String);
  const isAmount = texts.every((text) => AMOUNT.test(text));
  return (
    isAmount &&
    (values.some((one) => typeof one === 'number') || texts.some((text) => text.includes('.')))
  );
}

import { hashKey } from '@tanstack/react-query';

/** Whether a record of the server is as a write wants it. */
export const holdsFields = <Row extends object>(row: Row, wanted: object) =>
  Object.entries(wanted).every(([name, value]) => isSame(row[name as keyof Row], value));

const AMOUNT = /^-?\d+\.\d+$/;

/** What was left out comes back as null or filled in, and amounts come back with their decimals. */
function isSame(stored: unknown, wanted: unknown): boolean {
  if (stored == null || wanted == null) return (stored ?? null) === (wanted ?? null);
  if (Array.isArray(stored) && Array.isArray(wanted)) {
    return stored.length === wanted.length && wanted.every((one, at) => isSame(stored[at], one));
  }
  if (typeof stored === 'object' && typeof wanted === 'object') return holdsFields(stored, wanted);
  if (typeof stored === 'string' && AMOUNT.test(stored)) return Number(stored) === Number(wanted);
  return hashKey([stored]) === hashKey([wanted]);
}

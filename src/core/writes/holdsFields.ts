import { hashKey } from '@tanstack/react-query';

/** Whether a record of the server is as a write wants it. */
export const holdsFields = <Row extends object>(row: Row, wanted: object) =>
  Object.entries(wanted).every(([name, value]) => isSame(row[name as keyof Row], value));

const AMOUNT = /^-?\d+\.\d+$/;

/** What was left out comes back as null, and amounts come back with their decimals. */
function isSame(stored: unknown, wanted: unknown) {
  if (stored == null || wanted == null) return (stored ?? null) === (wanted ?? null);
  if (typeof stored === 'string' && AMOUNT.test(stored)) return Number(stored) === Number(wanted);
  return hashKey([stored]) === hashKey([wanted]);
}

import { addDays } from '@/core/dates/calendarDate';
import { isoDateInTz } from '@/core/dates/dates';

/** How many days an exception lasts. */
export const EXPIRY_PRESETS = [
  { value: '0', label: 'Sin vencimiento' },
  { value: '1', label: '1 día' },
  { value: '7', label: '7 días' },
  { value: '30', label: '30 días' },
] as const;

/** The last day, as "YYYY-MM-DD" of the device's calendar. Empty for good. */
export function expiryDateFromPreset(preset: string, from: Date): string {
  const days = Number(preset);
  return Number.isFinite(days) && days > 0 ? addDays(isoDateInTz(from), days) : '';
}

import { minutesSinceIso } from '@/core/dates/dates';

/** The age of an order. "Ayer" is a whole day ago, not the day before on the calendar. */
export function waitingLabel(createdAt: string, now: number): string {
  const minutes = minutesSinceIso(createdAt, now);
  if (minutes < 1) return 'recién';
  if (minutes < 60) return `hace ${minutes} min`;
  const hours = Math.floor(minutes / 60);
  if (hours < 24) return `hace ${hours} h`;
  const days = Math.floor(hours / 24);
  return days === 1 ? 'ayer' : `hace ${days} días`;
}

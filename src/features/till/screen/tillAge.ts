import { minutesSinceIso } from '@/core/dates/dates';

/** How long a till has been open at an instant. */
export function tillAge(openedAt: string, now: number): string {
  const minutes = minutesSinceIso(openedAt, now);
  if (minutes < 1) return 'recién';
  if (minutes < 60) return `hace ${minutes} min`;
  const rest = minutes % 60;
  return `hace ${Math.floor(minutes / 60)}h${rest > 0 ? ` ${rest}m` : ''}`;
}

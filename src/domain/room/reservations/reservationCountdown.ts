import { serviceNow } from '@/core/dates/serviceClock';

const MINUTE_MS = 60_000;
/** So close to its start a reservation is due now. */
const IMMINENT_MINUTES = 10;

/** How far away a reservation is, or how long ago it began. */
export function reservationCountdown(startAt: string, now = serviceNow()) {
  const minutes = Math.round((Date.parse(startAt) - now) / MINUTE_MS);
  if (Number.isNaN(minutes)) return { label: '', imminent: false, past: false };
  const past = minutes < 0;
  const distance = Math.abs(minutes);
  if (distance <= IMMINENT_MINUTES) return { label: 'ahora', imminent: true, past };
  return { label: `${past ? 'hace' : 'en'} ${span(distance)}`, imminent: false, past };
}

function span(minutes: number) {
  if (minutes < 60) return `${minutes} min`;
  const hours = Math.round(minutes / 60);
  if (hours < 24) return `${hours} h`;
  const days = Math.round(hours / 24);
  return days === 1 ? '1 día' : `${days} días`;
}

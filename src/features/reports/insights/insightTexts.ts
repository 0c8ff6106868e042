const MOST_NAMES = 3;

/** By the service's number of the weekday. */
export const DOW = [
  'domingo',
  'lunes',
  'martes',
  'miércoles',
  'jueves',
  'viernes',
  'sábado',
] as const;

/** Null for what is missing or no number: nobody is advised on a guess. */
export function num(value: string | number | null | undefined): number | null {
  if (value === null || value === undefined || value === '') return null;
  const number = Number(value);
  return Number.isFinite(number) ? number : null;
}

/** "sábado a las 21:00" */
export const slotText = ({ dow, hour }: { dow: number; hour: number }) =>
  `${DOW[dow]} a las ${String(hour).padStart(2, '0')}:00`;

/** "Harina, Azúcar, Café y otros": `count` is how many there are in all. */
export const firstNames = (names: readonly string[], count: number) =>
  `${names.slice(0, MOST_NAMES).join(', ')}${count > MOST_NAMES ? ' y otros' : ''}`;

const CLOCK = new Intl.DateTimeFormat('es-CL', { hour: '2-digit', minute: '2-digit' });

/** Empty for a time that can't be read. */
export function clockTime(value: string | number): string {
  const time = new Date(value);
  return Number.isNaN(time.getTime()) ? '' : CLOCK.format(time);
}

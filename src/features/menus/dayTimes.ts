export const DAY_END = 24 * 60;

/** A minute of the day as "HH:MM". The end of the day is "24:00" where `latest` allows it. */
export function minutesToHHMM(minutes: number, latest = DAY_END): string {
  const minute = Math.min(Math.max(Math.round(minutes), 0), latest);
  const twoDigits = (number: number) => String(number).padStart(2, '0');
  return `${twoDigits(Math.floor(minute / 60))}:${twoDigits(minute % 60)}`;
}

/** "22" is ten in the evening. Null for what is no time of day. */
export function hhmmToMinutes(text: string): number | null {
  const [, hours, minutes = '0'] = /^(\d{1,2})(?::(\d{2}))?$/.exec(text.trim()) ?? [];
  if (hours === undefined || Number(hours) > 23 || Number(minutes) > 59) return null;
  return Number(hours) * 60 + Number(minutes);
}

export const INVALID_TIMES = 'Horas inválidas (usá HH:MM).';

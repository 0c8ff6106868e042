import { TIMEZONE } from '@/core/config/constants';

export const DEFAULT_TIME_ZONE = TIMEZONE;

/** Where a branch can stand. */
export const TIMEZONES = [
  DEFAULT_TIME_ZONE,
  // Also Aysén's clocks: most devices don't know "America/Coyhaique" yet, and would fail at each time they show.
  'America/Punta_Arenas',
  'Pacific/Easter',
  'America/La_Paz',
  'America/Argentina/Buenos_Aires',
  'America/Lima',
  'America/Mexico_City',
  'UTC',
] as const;

export const timeZoneLabel = (zone: string) => zone.replaceAll('_', ' ');

export const TIMEZONE_OPTIONS = TIMEZONES.map((value) => ({
  value: value as string,
  label: timeZoneLabel(value),
}));

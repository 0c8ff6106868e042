/*
 * Puts the availability fields into one sentence for the staff, worked out from the texts as
 * typed, saved or not.
 */
import { formatDuration } from '@/core/dates/dates';
import { parseNumberField } from './presets';
import type { AvailabilityFields } from './settingsFields';

const DAY_MINUTES = 1440;

/** How rules are worded: only whole days are days, however many hours there are. */
export function formatMinutes(minutes: number) {
  // So 2880 gives "2 días", while 1500 goes to formatDuration.
  if (minutes % DAY_MINUTES !== 0) return formatDuration(minutes);
  const days = minutes / DAY_MINUTES;
  return days === 1 ? '1 día' : `${days} días`;
}

/** What the settings mean for guests. */
export function availabilitySummary(fields: AvailabilityFields) {
  if (!fields.enabled) return 'Las reservas están apagadas en esta sucursal.';
  // Empty or unreadable text counts as 0.
  const [lead = 0, slot = 0, party = 0] = [fields.lead, fields.slot, fields.maxParty].map(
    parseNumberField,
  );
  // With a lead of 1440, an empty slot and a party of 8: "desde 1 día antes, hasta 8 personas".
  const pieces = [
    lead > 0 ? `desde ${formatMinutes(lead)} antes` : 'hasta último momento',
    ...(slot > 0 ? [`en bloques de ${formatMinutes(slot)}`] : []),
    ...(party > 0 ? [`hasta ${party} personas`] : []),
  ];
  const waiting = fields.waitlist ? ' Si no hay cupo, entran a la lista de espera.' : '';
  return `Tus clientes reservan ${pieces.join(', ')}.${waiting}`;
}

/*
 * Pins down how the reservation settings forms turn stored numbers into text, judge that text and
 * turn it back into update payloads. The tests share one stored record and vary it by spreading,
 * so each shows just the field it is about. Nothing is rendered: limits, chips, dirty checks,
 * payloads and the Spanish summary are checked as plain functions.
 */
import type { ReservationSettings } from '@/domain/room/reservations/types';
import { availabilitySummary, formatMinutes } from './availabilitySummary';
import { LIMITS, limitError, PARTY_PRESETS, presetKeyFor, SLOT_PRESETS } from './presets';
import {
  availabilityDirty,
  availabilityFields,
  buildAvailabilityUpdatePayload,
  buildPolicyUpdatePayload,
  policyDirty,
  policyFields,
} from './settingsFields';

/**
 * One amount is a decimal string and the other is null, so a single record covers both an amount
 * whose decimals have to go and one that is absent.
 */
const STORED: ReservationSettings = {
  locationId: 'centro',
  reservationsEnabled: true,
  waitlistEnabled: true,
  reservationLeadTimeMinutes: 60,
  reservationSlotDurationMinutes: 90,
  maxReservationPartySize: 8,
  reservationDepositRequired: true,
  reservationDepositAmount: '15000.00',
  reservationNoShowFeeAmount: null,
  reservationCancellationWindowHours: 24,
};

// Empty text passes because it means "leave it as it is", not a wrong number. 1440 passes too, so
// the maximum is inclusive.
test.each([
  ['slot', '', undefined],
  ['slot', 'x', 'Tiene que ser un número.'],
  ['slot', '12.5', 'Tiene que ser un número entero.'],
  ['slot', '10', 'El mínimo es 15.'],
  ['slot', '1500', 'El máximo es 1440.'],
  ['slot', '1440', undefined],
  ['party', '0', 'El mínimo es 1.'],
  ['lead', '90000', undefined],
] as const)('the %s "%s" is told: %s', (limit, text, error) => {
  expect(limitError(text, LIMITS[limit])).toBe(error);
});

// "060" lands on chip 60, so the match goes by number and not by text. 75 is within the limits but
// has no chip.
test('a value shows on its chip, and any other in the field', () => {
  expect(['90', '060', '75', '', 'x'].map((text) => presetKeyFor(text, SLOT_PRESETS))).toEqual([
    '90',
    '60',
    'otro',
    'otro',
    'otro',
  ]);
  expect(presetKeyFor('', PARTY_PRESETS)).toBe('otro');
});

test('what is left empty keeps its number but removes its amount', () => {
  const availability = availabilityFields({ ...STORED, waitlistEnabled: false });
  expect(availabilityDirty({ ...availability, lead: '060' }, availability)).toBe(false);
  // Empty counts as equal to a stored 0, so clearing that field alone leaves nothing to save.
  expect(availabilityDirty({ ...availability, lead: '' }, { ...availability, lead: '0' })).toBe(
    false,
  );
  const cleared = { ...availability, lead: '' };
  expect(availabilityDirty(cleared, availability)).toBe(true);
  // The trip through JSON drops keys that are undefined, which is how the cleared lead time
  // disappears from the request body.
  expect(JSON.parse(JSON.stringify(buildAvailabilityUpdatePayload(cleared)))).toEqual({
    reservationsEnabled: true,
    waitlistEnabled: false,
    reservationSlotDurationMinutes: 90,
    maxReservationPartySize: 8,
  });

  const policy = policyFields(STORED);
  expect(policy).toMatchObject({ deposit: '15000', noShow: '' });
  // Empty and "0" part ways here: the emptied deposit is sent as null, the typed zero as the
  // number 0.
  const changed = { ...policy, deposit: '', noShow: '0' };
  expect(policyDirty(changed, policy)).toBe(true);
  expect(buildPolicyUpdatePayload(changed)).toEqual({
    reservationDepositRequired: true,
    reservationDepositAmount: null,
    reservationNoShowFeeAmount: 0,
    reservationCancellationWindowHours: 24,
  });
});

test('the settings are told as guests will meet them', () => {
  const fields = availabilityFields(STORED);
  expect(availabilitySummary(fields)).toBe(
    'Tus clientes reservan desde 1 h antes, en bloques de 1 h 30, hasta 8 personas. Si no hay cupo, entran a la lista de espera.',
  );
  const open = { ...fields, lead: '0', slot: '', maxParty: '', waitlist: false };
  expect(availabilitySummary(open)).toBe('Tus clientes reservan hasta último momento.');
  expect(availabilitySummary({ ...fields, enabled: false })).toContain('están apagadas');
  // 1440 and 2880 are whole days, while 1500 is not and so reads as 1500 / 60 = 25 h.
  expect([45, 1440, 1500, 2880].map(formatMinutes)).toEqual(['45 min', '1 día', '25 h', '2 días']);
});

/*
 * Pins down the waiting-list texts and checks against a clock that stands still, so that the
 * expected minutes are exact. Entries are made by giving how many minutes ago they were created.
 * The three tables cover one entry, a whole queue told through its summary, and the form on its
 * way to becoming a request.
 */
import type { WaitlistEntry } from './types';
import {
  describeEntry,
  describeQueue,
  EMPTY_WAITLIST_FORM,
  summarizeQueue,
  waitlistEntryOf,
  waitsTooLong,
} from './waitlistRules';

const NOW = Date.parse('2026-05-08T20:00:00Z');
const ago = (minutes: number) => new Date(NOW - minutes * 60_000).toISOString();
/**
 * The special fields are spread last, so they win over the defaults, even over the createdAt that
 * was worked out from the minutes.
 */
const entry = (minutes: number, special: Partial<WaitlistEntry> = {}): WaitlistEntry => ({
  id: 'a',
  position: 1,
  customerName: 'Ana',
  partySize: 2,
  status: 'WAITING',
  createdAt: ago(minutes),
  ...special,
});

// 29 and 30 minutes stand on either side of the limit, which counts as late itself. A notified
// entry without notifiedAt falls back to the wait since it was created: 90 minutes, told as 1 h
// 30.
test.each([
  [entry(29), false, '2 personas · esperando hace 29 min'],
  [entry(30, { partySize: 1 }), true, '1 persona · esperando hace 30 min'],
  [entry(90, { createdAt: '' }), false, '2 personas · esperando hace menos de 1 min'],
  [
    entry(90, { status: 'NOTIFIED', notifiedAt: ago(5), customerPhone: '9 81' }),
    false,
    '2 personas · avisado hace 5 min · 9\u00a081',
  ],
  [entry(90, { status: 'NOTIFIED' }), false, '2 personas · esperando hace 1 h 30'],
  [entry(61, { status: 'SEATED' }), false, '2 personas · esperó 1 h 1'],
])('%j is late: %s, and reads: %s', (one, isLate, text) => {
  expect(waitsTooLong(one, NOW)).toBe(isLate);
  expect(describeEntry(one, NOW)).toBe(text);
});

// Waits of 1 and 2 minutes average 1.5, which is rounded to 2. One late entry is enough to replace
// the average with the count of late ones.
test.each([
  ['WAITING', [], 'Quién espera mesa ahora'],
  ['WAITING', [entry(1), entry(2)], '2 en la fila · 2 min de espera'],
  ['WAITING', [entry(31), entry(2)], '1 esperando hace más de 30 min'],
  ['NOTIFIED', [entry(31, { status: 'NOTIFIED' })], '1 avisados, todavía sin sentarse'],
  ['NOTIFIED', [], 'Nadie avisado ahora'],
  ['SEATED', [entry(31, { status: 'SEATED' })], 'Los que ya pasaron a una mesa'],
] as const)('the queue %s of %j is told as: %s', (status, entries, text) => {
  expect(describeQueue(status, summarizeQueue(entries, NOW))).toBe(text);
});

const PARTY = { locationId: 'centro', customerName: 'Ana', partySize: 2 };

test.each([
  [{ customerName: '  ' }, 'centro', 'Falta el nombre.'],
  [{}, null, 'Elegí una sucursal primero.'],
  [{ partySize: '51' }, 'centro', 'La cantidad de personas va de 1 a 50.'],
  [{ partySize: '1.5' }, 'centro', 'La cantidad de personas va de 1 a 50.'],
  [
    { customerPhone: '+56 9 8111 2222 / +56 9 8333 4444 (marido)' },
    'centro',
    'El teléfono admite hasta 40 caracteres: dejá uno acá, y el otro en las notas.',
  ],
  [{ notes: ' ' }, 'centro', PARTY],
  [
    { customerPhone: ' 9 81 ', notes: ' Coche ' },
    'centro',
    { ...PARTY, customerPhone: '9 81', notes: 'Coche' },
  ],
])('with %j at %s there is sent: %j', (typed, branchId, sent) => {
  // What a case types replaces the defaults; the party of 2 comes from the empty form, and the
  // spaces around the name must be gone in the result.
  const form = { ...EMPTY_WAITLIST_FORM, customerName: ' Ana ', ...typed };
  expect(waitlistEntryOf(form, branchId)).toEqual(sent);
});

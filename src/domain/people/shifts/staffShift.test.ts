/*
 * Pins down how the length of a shift is worded, and how open shifts, the own shift and the open
 * break are picked out of plain records. Times are counted in seconds from one fixed start, so no
 * result depends on the real clock.
 */
import { shiftDuration } from './shiftDuration';
import { findOpenBreak, findOwnShift, groupShifts, type StaffShift } from './staffShift';

const START = '2026-05-09T12:00:00.000Z';
const after = (seconds: number) => new Date(Date.parse(START) + seconds * 1000).toISOString();

// Seconds short of a full minute are dropped, and an end before the start reads like a shift that
// has just begun.
test.each([
  [59, 'menos de 1 min', 'menos de un minuto'],
  [60, '1 min', '1 minuto'],
  [45 * 60, '45 min', '45 minutos'],
  [60 * 60, '1 h', '1 hora'],
  [61 * 60, '1 h 1 min', '1 hora y 1 minuto'],
  [125 * 60, '2 h 5 min', '2 horas y 5 minutos'],
  [-600, 'menos de 1 min', 'menos de un minuto'],
])('a shift of %d seconds lasts %s', (seconds, text, spoken) => {
  expect(shiftDuration(START, after(seconds))).toEqual({ text, spoken });
  // Without an end the third argument serves as the present moment, so a running shift reads like
  // an ended one of the same length.
  expect(shiftDuration(START, null, Date.parse(after(seconds))).text).toBe(text);
});

test('nobody knows how long a shift with an unreadable time lasts', () => {
  expect(shiftDuration('ayer')).toEqual({ text: '—', spoken: 'duración desconocida' });
});

/**
 * Open and without any owner unless a case says otherwise.
 */
const shift = (id: string, changes: Partial<StaffShift> = {}): StaffShift => ({
  id,
  status: 'ACTIVE',
  clockedInAt: START,
  breaks: [],
  ...changes,
});

test('only a shift without an end is going on', () => {
  // "adjusted" has no end but another status, and "ended" is still ACTIVE but has an end: either
  // is enough to count as past.
  const shifts = [
    shift('adjusted', { status: 'ADJUSTED' }),
    shift('first'),
    shift('ended', { clockedOutAt: after(60) }),
    shift('second'),
  ];
  const { active, past } = groupShifts(shifts);
  expect(active.map(({ id }) => id)).toEqual(['first', 'second']);
  expect(past.map(({ id }) => id)).toEqual(['adjusted', 'ended']);
});

const ana = { id: 'ana', firstName: 'Ana', lastName: 'Rojas' };

// An id decides before any name does; the name counts only where the id is absent.
test.each([
  ['names nobody', {}, true],
  ['has the own id', { userId: 'ana' }, true],
  ['has a colleague’s id, who goes by the same name', { userId: 'other', user: ana }, false],
  ['has the own name', { user: ana }, true],
  ['has a colleague’s name', { user: { firstName: 'Ana', lastName: 'Soto' } }, false],
  ['is over', { status: 'CLOSED', userId: 'ana' }, false],
] as const)('a shift that %s is the own one: %s', (_case, changes, isOwn) => {
  const found = findOwnShift([shift('asked', changes)], ana);
  expect(found?.id).toBe(isOwn ? 'asked' : undefined);
});

test('a break lasts until it has an end', () => {
  // The ended break stands first, so taking simply the first one would fail.
  const breaks = [
    { id: 'over', startAt: START, endAt: after(9) },
    { id: 'now', startAt: START },
  ];
  expect(findOpenBreak(shift('any', { breaks }))?.id).toBe('now');
  expect(findOpenBreak(undefined)).toBeUndefined();
});

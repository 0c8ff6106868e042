/*
 * Renders the hook at four moments around one midnight, against the same four reservations in the
 * demo state, and compares the ids it returns, joined in order.
 */
import '@/core/device/writeBehindStorage';
import { renderHook, waitFor } from '@testing-library/react-native';
import { reservationId } from '#demo/seed/reservations';
import { put } from '#demo/state';
import { startTestShift } from '#tests/startTestShift';
import { useReservationsAroundNow } from './useReservationsAroundNow';

/**
 * Four hours behind UTC, so 08T23:45 is already 03:45 of the 9th there: days taken from UTC dates
 * would fail these cases.
 */
const at = (dayAndTime: string) => `2026-05-${dayAndTime}:00-04:00`;

it.each([
  ['08T12:00', '08T23:45'],
  ['08T23:30', '08T23:45 09T00:15'],
  ['09T00:30', '08T23:45 09T00:15 09T13:00'],
  ['09T12:00', '09T00:15 09T13:00'],
])('at %s, these guests are of today or of this night: %s', async (now, expected) => {
  const shift = await startTestShift();
  const { reservations } = shift.demo.state;
  const sample = reservations.get(reservationId('Ricardo Bustos'));
  if (!sample) throw new Error('Nobody has reserved.');
  reservations.clear();
  // The last one is in no expected list: at noon of the 9th, the coming night is still too far
  // off.
  for (const id of ['08T23:45', '09T00:15', '09T13:00', '10T00:15']) {
    const startAt = new Date(at(id)).toISOString();
    put(reservations, { ...sample, id, startAt });
  }
  const { result } = renderHook(() => useReservationsAroundNow(Date.parse(at(now))), {
    wrapper: shift.wrapper,
  });
  // Nobody is told that a table isn't reserved before that is known.
  expect(result.current).toBeUndefined();
  await waitFor(() => expect(result.current?.map(({ id }) => id).join(' ')).toBe(expected));
  await shift.end();
});

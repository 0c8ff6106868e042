/*
 * Checks that the note written into a closing can be read back to find the till that kept an
 * order's cash.
 */
import '@/core/device/writeBehindStorage';
import type { PosSession } from '@/domain/open-till/types';
import { noteHandedOver, noteOfHandedOver, tillBefore } from './ordersHandedOver';

it('tells other devices by the notes of a closing whose cash an order brought', () => {
  noteHandedOver({ id: 'soup', orderNumber: 7 }, 'ana');
  noteHandedOver({ id: 'cake', orderNumber: 12 }, 'ana');
  // The last part holds a 7 as well, but reading stops at the separator.
  const closingNotes = ['Faltó cambio', noteOfHandedOver('ana'), 'el resto: Rosa $7'].join(' · ');
  const openedAt = '2026-03-05T12:00:00.000Z';
  const tills = [
    { id: 'bruno', openedAt, closingNotes: null },
    { id: 'ana', openedAt, closedAt: '2026-03-05T23:00:00.000Z', closingNotes },
  ] as PosSession[];
  // This id was never noted here, so only the closing notes can answer.
  const tillOf = (orderNumber: number | null, paidAt = '2026-03-05T20:00:00.000Z') =>
    tillBefore({ id: 'on another device', orderNumber }, { tills, paidAt });
  // Numbers are compared whole: 1 does not match "#12".
  expect([7, 12, 1, null].map((number) => tillOf(number))).toEqual([
    ...['ana', 'ana'],
    ...[undefined, undefined],
  ]);
  // Some services count from one again every day.
  expect(tillOf(7, '2026-03-06T20:00:00.000Z')).toBeUndefined();
  expect(noteOfHandedOver('bruno')).toBeNull();
});

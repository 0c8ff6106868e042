import '@/core/device/writeBehindStorage';
import type { PosSession } from '@/domain/open-till/types';
import { noteHandedOver, noteOfHandedOver, tillBefore } from './ordersHandedOver';

it('tells other devices by the notes of a closing whose cash an order brought', () => {
  noteHandedOver({ id: 'soup', orderNumber: 7 }, 'ana');
  noteHandedOver({ id: 'cake', orderNumber: 12 }, 'ana');
  const closingNotes = ['Faltó cambio', noteOfHandedOver('ana'), 'el resto: Rosa $7'].join(' · ');
  const tills = [
    { id: 'bruno', closingNotes: null },
    { id: 'ana', closingNotes },
  ] as PosSession[];
  const found = [7, 12, 1, null].map((orderNumber) =>
    tillBefore({ id: 'on another device', orderNumber }, tills),
  );
  expect(found).toEqual(['ana', 'ana', undefined, undefined]);
  expect(noteOfHandedOver('bruno')).toBeNull();
});

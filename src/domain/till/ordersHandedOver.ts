import { nullable, number, string, type } from 'superstruct';
import { createDeviceNotes } from '@/core/device/deviceNotes';
import type { PosSession } from '@/domain/open-till/types';
import type { PosOrder } from '@/domain/orders/types';

type Order = Pick<PosOrder, 'id' | 'orderNumber'>;

/** Delivered orders that have gone to another till, while their cash stayed with the one that names itself here. */
const { useNotes, note } = createDeviceNotes({
  name: 'kova-orders-handed-over',
  field: 'orders',
  value: type({ tillId: string(), orderNumber: nullable(number()) }),
});

export const noteHandedOver = ({ id, orderNumber }: Order, tillId: string) =>
  note(id, { tillId, orderNumber });

export const handedOverBy = (till: string): Order[] =>
  Object.entries(useNotes.getState().orders).flatMap(([id, { tillId, orderNumber }]) =>
    tillId === till ? [{ id, orderNumber }] : [],
  );

/** Before their numbers in a closing's notes, by which other devices know of them. */
const HEADING = 'Efectivo de repartidores que es de esta caja, de pedidos traspasados: ';

export function noteOfHandedOver(tillId: string): string | null {
  const numbers = handedOverBy(tillId).map(({ orderNumber }) => `#${orderNumber}`);
  return numbers.length > 0 ? `${HEADING}${numbers.join(', ')}` : null;
}

const keepsCashOf = ({ closingNotes }: PosSession, { orderNumber }: Order) =>
  closingNotes?.split(HEADING)[1]?.split(' · ')[0]?.split(', ').includes(`#${orderNumber}`);

/** Another day's order may have the same number. */
const wasOpen = ({ openedAt, closedAt }: PosSession, time: number) =>
  !(time < Date.parse(openedAt) || (closedAt && time > Date.parse(closedAt)));

type Known = { tills: readonly PosSession[]; paidAt: string };

/** The till that has handed an order over and kept its cash, as far as this device or a closing tells. */
export const tillBefore = (order: Order, { tills, paidAt }: Known): string | undefined =>
  useNotes.getState().orders[order.id]?.tillId ??
  tills.find((till) => wasOpen(till, Date.parse(paidAt)) && keepsCashOf(till, order))?.id;

import { hashKey } from '@tanstack/react-query';
import { string, type } from 'superstruct';
import { apiClient } from '@/core/api/apiClient';
import { fetchAllPages } from '@/core/cache/pagedList';
import { queryClient } from '@/core/cache/queryClient';
import { refresh } from '@/core/cache/refresh';
import { listOf } from '@/core/device/storedShapes';
import { explainIfGone } from '@/core/errors/explainIfGone';
import { toDecimal } from '@/core/money/money';
import { addOnce } from '@/core/writes/addOnce';
import { takeStep } from '@/core/writes/takeStep';
import { tellOfDouble } from '@/core/writes/tellOfDouble';
import { orderPath, poKeys } from './purchaseOrderQueries';
import type { CreatePurchaseOrderDto, PurchaseOrder } from './types';

export type NewOrder = CreatePurchaseOrderDto & {
  /** The ids of the orders from which people saw that this one is missing. */
  seen?: ReadonlySet<string>;
};

type Asked = { supplierId: string; items?: readonly { inventoryItemId: string }[] };

type Amounts = readonly { inventoryItemId: string; quantityOrdered: string }[];

type SentOrder = { supplierId: string; items: Amounts };

const sentOrder = type({
  supplierId: string(),
  items: listOf(type({ inventoryItemId: string(), quantityOrdered: string() })),
});

/** An order has no id of its own until it is answered: done twice, the supplier delivers twice. */
export const orderOnce = ({ seen, ...order }: NewOrder) =>
  addOnce<PurchaseOrder, PurchaseOrder, SentOrder>({
    target: `purchase order ${order.supplierId}`,
    attempt: hashKey([order]),
    doneText:
      'La orden anterior a este proveedor, que quedó sin respuesta, sí se creó. Revisala en la lista antes de hacer otra.',
    sent: order,
    kept: sentOrder,
    list: latestOrders,
    seen,
    isLike: asksForTheSame,
    isOwn: (one, { items }) => !one.items || asksForAsMuch(one.items, items),
    send: (patience) =>
      apiClient
        .post('purchase-orders', { json: order, ...patience })
        .json<PurchaseOrder>()
        .catch((error) => {
          throw explainIfGone(error);
        }),
    tellOfDoubled: (orders, _answer, { items }) => tellOfAnother(orders, items),
    doubledWithinMs: 2000,
  });

async function latestOrders() {
  const latest = { atMost: 100 };
  return (await fetchAllPages<PurchaseOrder>('purchase-orders', {}, undefined, latest)).items;
}

const asksForTheSame = (one: Asked, other: Asked) =>
  one.supplierId === other.supplierId && (!one.items || itemsOf(one) === itemsOf(other));

const itemsOf = ({ items = [] }: Asked) =>
  hashKey(items.map(({ inventoryItemId }) => inventoryItemId).sort());

const asksForAsMuch = (ones: Amounts, others: Amounts) =>
  ones.every(({ inventoryItemId, quantityOrdered }) =>
    others.some(
      (other) =>
        other.inventoryItemId === inventoryItemId &&
        toDecimal(other.quantityOrdered).equals(quantityOrdered),
    ),
  );

function tellOfAnother(orders: readonly PurchaseOrder[], wanted: Amounts) {
  const numbers = orders
    .map(({ poNumber }) => poNumber)
    .sort()
    .join(', ');
  const ids = orders.map(({ id }) => id);
  const isThere = async () => (await standing(ids)).length > 1;
  const families = [poKeys.all];
  // Whoever compares them looks for a colleague's in the list, too.
  refresh(queryClient, poKeys.all);
  if (orders.some(({ items }) => items && !asksForAsMuch(items, wanted))) {
    return tellOfDouble({
      title: 'Otra persona pidió lo mismo a la vez',
      description: `Hay pedidos de los mismos ítems en otras cantidades: ${numbers}. Anulá el que sobre.`,
      isThere,
      families,
    });
  }
  tellOfDouble({
    title: 'La orden quedó repetida',
    description: `Son iguales: ${numbers}. La conexión la envió de nuevo, o alguien pidió lo mismo a la vez.`,
    isThere,
    families,
    takeBack: { label: 'Dejar una sola', run: () => keepOne(ids) },
  });
}

/** From the first step to the last. */
const STEPS = ['DRAFT', 'APPROVED', 'SENT', 'CONFIRMED', 'PARTIALLY_RECEIVED', 'RECEIVED'];

/**
 * Those that still ask for something. First the one that all who ordered keep: each of them may cancel. Each is read
 * by itself: a shop orders from hundreds at once, and among the latest they are soon missing.
 */
const standing = async (ids: readonly string[]) =>
  (await Promise.all(ids.map((id) => apiClient.get(orderPath(id)).json<PurchaseOrder>())))
    .filter(({ status }) => status !== 'CANCELLED')
    .sort(
      (a, b) =>
        STEPS.indexOf(b.status) - STEPS.indexOf(a.status) || a.poNumber.localeCompare(b.poNumber),
    );

async function keepOne(ids: readonly string[]) {
  const before = await standing(ids);
  const others = before.slice(1);
  for (const { id } of others) await cancel(id);
  refresh(queryClient, poKeys.all);
  // Whoever pressed at the same moment may have seen another one further on its way.
  const [kept] = others.length > 0 ? await standing(ids) : before;
  return {
    title: others.length > 0 ? 'Queda una sola orden' : 'Ya estaba corregido',
    description: kept ? `Es la ${kept.poNumber}.` : 'Ninguna de las dos sigue en pie.',
  };
}

/** Somebody else may have cancelled it at this moment. */
const cancel = (id: string) =>
  takeStep({
    send: () => apiClient.post(orderPath(id, 'cancel')).json(),
    read: () => standing([id]),
    isDone: ({ length }) => length === 0,
  });

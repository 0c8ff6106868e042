import { hashKey, type QueryClient } from '@tanstack/react-query';
import { record, string, type } from 'superstruct';
import { apiClient } from '@/core/api/apiClient';
import { ApiError } from '@/core/api/apiError';
import { readNow } from '@/core/cache/readNow';
import { decimal, listOf } from '@/core/device/storedShapes';
import { toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { formatQuantity, withUnit } from '@/core/text/quantity';
import { finishLook, lookLater } from '@/core/writes/lookLater';
import { sendOnce } from '@/core/writes/sendOnce';
import { orderPath, purchaseOrderQuery } from './purchaseOrderQueries';
import type { PurchaseOrderItem, ReceivePurchaseOrderDto } from './types';

type Lines = readonly PurchaseOrderItem[];

const sentDelivery = type({
  items: listOf(type({ purchaseOrderItemId: string(), quantity: string() })),
  received: record(string(), decimal),
});

/**
 * The server books one `offlineId` once: sent again, it is safe. Whoever corrects a quantity after a lost
 * answer sends another one, so that what the order has received by then decides whether the first is in.
 */
export async function receiveOnce(
  client: QueryClient,
  id: string,
  delivery: ReceivePurchaseOrderDto,
  seen: Lines,
) {
  const target = `delivery ${id}`;
  const linesNow = async () => (await readNow(client, purchaseOrderQuery(id))).items ?? [];
  const received = async () => receivedOf(await linesNow());
  let stockBefore: ReturnType<typeof receivedOf> | undefined;
  await sendOnce({
    target,
    attempt: delivery.offlineId,
    doneText:
      'La recepción anterior, que quedó sin respuesta, sí se registró. Revisá lo pendiente y registrá sólo lo que falte.',
    kept: sentDelivery,
    content: hashKey([delivery.items]),
    async look() {
      await finishLook(target);
      const before = await received();
      // Two people at the door count the same boxes, and the order has room for both.
      const known = receivedOf(seen);
      const isNews = delivery.items.some(
        ({ purchaseOrderItemId: line }) => !before[line]?.equals(known[line] ?? 0),
      );
      if (isNews) throw new ApiError(409, { message: 'Others received goods of this order' });
      stockBefore = before;
      return { items: delivery.items, received: before };
    },
    async find(before, _failure, isSame) {
      const now = await received();
      const isBooked = before.items.every(({ purchaseOrderItemId: line, quantity }) => {
        const after = (before.received[line] ?? toDecimal(0)).plus(quantity);
        // More than that came through a colleague, and says nothing of this one.
        return isSame ? now[line]?.equals(after) : now[line]?.greaterThanOrEqualTo(after);
      });
      return isBooked || null;
    },
    send: (patience, offlineId) =>
      apiClient
        .post(orderPath(id, 'receive'), { json: { ...delivery, offlineId }, ...patience })
        .json(),
  });
  void lookLater(
    target,
    async () => {
      const more = stockBefore && receivedBesides(await linesNow(), stockBefore, delivery);
      return more ? () => tellOfOtherDelivery(more) : null;
    },
    { restMs: OTHERS_DONE_AFTER_MS },
  );
}

/** By then a colleague who pressed at the same moment has booked, too. */
const OTHERS_DONE_AFTER_MS = 1500;

/** The first line of which more has come in than was sent. */
const receivedBesides = (
  lines: Lines,
  before: ReturnType<typeof receivedOf>,
  { items }: ReceivePurchaseOrderDto,
) =>
  lines.flatMap((line) => {
    const own = items.find(({ purchaseOrderItemId }) => purchaseOrderItemId === line.id);
    const came = toDecimal(line.quantityReceived).minus(before[line.id] ?? 0);
    return own && came.greaterThan(own.quantity) ? [{ line, own: own.quantity, came }] : [];
  })[0];

function tellOfOtherDelivery({ line, own, came }: NonNullable<ReturnType<typeof receivedBesides>>) {
  const unit = line.unit ?? '';
  addToast({
    title: 'Otra persona recibió esta orden a la vez',
    description: `${line.inventoryItemName ?? 'Ítem'}: anotaste ${withUnit(own, unit)}, y entraron ${formatQuantity(came.toFixed())}. Si era la misma entrega, ajustá el stock.`,
    color: 'warning',
    timeout: 0,
  });
}

const receivedOf = (lines: Lines) =>
  Object.fromEntries(lines.map((line) => [line.id, toDecimal(line.quantityReceived)]));

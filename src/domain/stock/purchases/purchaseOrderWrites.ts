import { hashKey, mutationOptions, type QueryClient, useMutation } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { ApiError } from '@/core/api/apiError';
import type { PagedList } from '@/core/cache/pagedList';
import { availabilityKeys, inventoryKeys, recipeKeys } from '@/core/cache/queryKeys';
import { readNow } from '@/core/cache/readNow';
import { refresh } from '@/core/cache/refresh';
import { toDecimal } from '@/core/money/money';
import { keepBranchFor } from '@/core/session/changeBranch';
import { addOnce } from '@/core/writes/addOnce';
import { doneDespiteError } from '@/core/writes/doneDespiteError';
import { explainIfGone } from '@/core/writes/explainIfGone';
import { runMutation } from '@/core/writes/runMutation';
import { sendAgainIfUnanswered } from '@/core/writes/sendAgainIfUnanswered';
import { sendOnce } from '@/core/writes/sendOnce';
import { tellOfDouble } from '@/core/writes/tellOfDouble';
import { orderPath, poKeys, purchaseOrderQuery } from './purchaseOrderQueries';
import type {
  CreatePurchaseOrderDto,
  PoConfig,
  PurchaseOrder,
  PurchaseOrderItem,
  PurchaseOrderStatus,
  ReceivePurchaseOrderDto,
} from './types';

type Context = { client: QueryClient };

const show = (client: QueryClient) =>
  refresh(client, poKeys.all, inventoryKeys.all, availabilityKeys.all, recipeKeys.all);

const ENDINGS = {
  onSuccess: (_answer: unknown, _input: unknown, _before: unknown, { client }: Context) =>
    show(client),
  // A colleague may have taken the step that is refused.
  onError: (_error: unknown, _input: unknown, _before: unknown, { client }: Context) =>
    show(client),
};

/** Of one order. A step counts as running until the order shows it, and with it the next one. */
const showOrder = (id: string) => ({
  ...ENDINGS,
  async onSuccess(_answer: unknown, _input: unknown, _before: unknown, { client }: Context) {
    show(client);
    await client.invalidateQueries({ queryKey: poKeys.detail(id) }, { cancelRefetch: false });
  },
});

const createMutation = mutationOptions({
  mutationFn: (order: CreatePurchaseOrderDto) => keepBranchFor(create(order)),
  ...ENDINGS,
});

export const useCreatePurchaseOrder = () => useMutation(createMutation);

/** An order has no id of its own until it is answered: done twice, the supplier delivers twice. */
const create = (order: CreatePurchaseOrderDto) =>
  addOnce<PurchaseOrder, PurchaseOrder>({
    target: `purchase order ${order.supplierId}`,
    attempt: hashKey([order]),
    doneText:
      'La orden anterior a este proveedor, que quedó sin respuesta, sí se creó. Revisala en la lista antes de hacer otra.',
    list: latestOrders,
    isLike: (one) => asksForTheSame(one, order),
    isOwn: (one) => !one.items || asksForAsMuch(one.items, order.items),
    send: () =>
      apiClient
        .post('purchase-orders', { json: order })
        .json<PurchaseOrder>()
        .catch((error) => {
          throw explainIfGone(error);
        }),
    tellOfDoubled: (orders) => tellOfAnother(orders, order.items),
  });

async function latestOrders() {
  const { items } = await apiClient
    .get('purchase-orders', { searchParams: { limit: 100 } })
    .json<PagedList<PurchaseOrder>>();
  return items;
}

type Asked = { supplierId: string; items?: readonly { inventoryItemId: string }[] };

const asksForTheSame = (one: Asked, other: Asked) =>
  one.supplierId === other.supplierId && (!one.items || itemsOf(one) === itemsOf(other));

const itemsOf = ({ items = [] }: Asked) =>
  hashKey(items.map(({ inventoryItemId }) => inventoryItemId).sort());

type Amounts = readonly { inventoryItemId: string; quantityOrdered: string }[];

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
    .join(' y la ');
  const ids = orders.map(({ id }) => id);
  const isThere = async () => (await standing(ids)).length > 1;
  const families = [poKeys.all];
  if (orders.some(({ items }) => items && !asksForAsMuch(items, wanted))) {
    return tellOfDouble({
      title: 'Otra persona pidió lo mismo a la vez',
      description: `La ${numbers} piden los mismos ítems en otras cantidades. Anulá la que sobre.`,
      isThere,
      families,
    });
  }
  tellOfDouble({
    title: 'La orden quedó repetida',
    description: `Son la ${numbers}. La conexión la envió de nuevo, o alguien pidió lo mismo a la vez.`,
    isThere,
    families,
    takeBack: { label: 'Dejar una sola', run: () => keepOne(ids) },
  });
}

/** From the first step to the last. */
const STEPS = ['DRAFT', 'APPROVED', 'SENT', 'CONFIRMED', 'PARTIALLY_RECEIVED', 'RECEIVED'];

/** Those that still ask for something. First the one that all who ordered keep: each of them may cancel. */
const standing = async (ids: readonly string[]) =>
  (await latestOrders())
    .filter(({ id, status }) => ids.includes(id) && status !== 'CANCELLED')
    .sort(
      (a, b) =>
        STEPS.indexOf(b.status) - STEPS.indexOf(a.status) || a.poNumber.localeCompare(b.poNumber),
    );

async function keepOne(ids: readonly string[]) {
  const [kept, ...others] = await standing(ids);
  for (const { id } of others) await runMutation(cancelMutation(id), undefined);
  return {
    title: others.length > 0 ? 'Queda una sola orden' : 'Ya estaba corregido',
    description: kept ? `Es la ${kept.poNumber}.` : 'Ninguna de las dos sigue en pie.',
  };
}

/** A step that can be taken once. The order tells whether it was. */
const stepMutation = (id: string, step: string, outcome: PurchaseOrderStatus) =>
  mutationOptions<unknown, Error, void>({
    mutationFn: (_, { client }) =>
      keepBranchFor(
        doneDespiteError(apiClient.post(orderPath(id, step)).json(), async () => {
          const order = await readNow(client, purchaseOrderQuery(id));
          return order.status === outcome ? order : null;
        }),
      ),
    ...showOrder(id),
  });

export const useApprovePurchaseOrder = (id: string) =>
  useMutation(stepMutation(id, 'approve', 'APPROVED'));

const cancelMutation = (id: string) => stepMutation(id, 'cancel', 'CANCELLED');

export const useCancelPurchaseOrder = (id: string) => useMutation(cancelMutation(id));

const sendMutation = (id: string) =>
  mutationOptions({
    // An order that was sent before only answers its token again.
    mutationFn: () =>
      keepBranchFor(
        sendAgainIfUnanswered(() =>
          apiClient.post(orderPath(id, 'send')).json<Pick<PurchaseOrder, 'publicToken'>>(),
        ),
      ),
    ...ENDINGS,
  });

export const useSendPurchaseOrder = (id: string) => useMutation(sendMutation(id));

type Lines = readonly PurchaseOrderItem[];

/** `seen` are the lines from which people worked out what came. */
type Delivery = ReceivePurchaseOrderDto & { seen: Lines };

const receiveMutation = (id: string) =>
  mutationOptions({
    mutationFn: ({ seen, ...delivery }: Delivery, { client }) =>
      keepBranchFor(receive(client, id, delivery, seen)),
    ...showOrder(id),
  });

export const useReceivePurchaseOrder = (id: string) => useMutation(receiveMutation(id));

/**
 * The server books one `offlineId` once: sent again, it is safe. Whoever corrects a quantity after a lost
 * answer sends another one, so that what the order has received by then decides whether the first is in.
 */
function receive(client: QueryClient, id: string, delivery: ReceivePurchaseOrderDto, seen: Lines) {
  const received = async () =>
    receivedOf((await readNow(client, purchaseOrderQuery(id))).items ?? []);
  return sendOnce<unknown, Awaited<ReturnType<typeof received>>>({
    target: `delivery ${id}`,
    attempt: delivery.offlineId,
    doneText:
      'La recepción anterior, que quedó sin respuesta, sí se registró. Revisá lo pendiente y registrá sólo lo que falte.',
    async look() {
      const before = await received();
      // Two people at the door count the same boxes, and the order has room for both.
      const known = receivedOf(seen);
      const isNews = delivery.items.some(
        ({ purchaseOrderItemId: line }) => !before.get(line)?.equals(known.get(line) ?? 0),
      );
      if (isNews) throw new ApiError(409, { message: 'Others received goods of this order' });
      return before;
    },
    async find(before, _failure, isSame) {
      const now = await received();
      const isBooked = delivery.items.every(({ purchaseOrderItemId: line, quantity }) => {
        const after = (before.get(line) ?? toDecimal(0)).plus(quantity);
        // More than that came through a colleague, and says nothing of this one.
        return isSame ? now.get(line)?.equals(after) : now.get(line)?.greaterThanOrEqualTo(after);
      });
      return isBooked || null;
    },
    send: () => apiClient.post(orderPath(id, 'receive'), { json: delivery }).json(),
  });
}

const receivedOf = (lines: Lines) =>
  new Map(lines.map((line) => [line.id, toDecimal(line.quantityReceived)]));

const configMutation = mutationOptions({
  mutationFn: (approvalRequired: boolean) =>
    sendAgainIfUnanswered(() =>
      apiClient.patch('purchase-orders/config', { json: { approvalRequired } }).json(),
    ),
  // Until it is read again, the switch would fall back.
  async onSuccess(_answer, approvalRequired, _before, { client }) {
    client.setQueryData<PoConfig>(poKeys.config(), { approvalRequired });
    await client.invalidateQueries({ queryKey: poKeys.config() });
  },
});

export const useUpdatePoConfig = () => useMutation(configMutation);

import { mutationOptions, type QueryClient, useMutation } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { inventoryKeys, recipeKeys } from '@/core/cache/queryKeys';
import { readNow } from '@/core/cache/readNow';
import { readStockNow, refresh } from '@/core/cache/refresh';
import { changeFields } from '@/core/writes/changeFields';
import { sendAgainIfInDoubt } from '@/core/writes/inDoubt';
import { takeStep } from '@/core/writes/takeStep';
import { type NewOrder, orderOnce } from './orderOnce';
import { orderPath, poKeys, purchaseOrderQuery } from './purchaseOrderQueries';
import { receiveOnce } from './receiveOnce';
import type {
  PoConfig,
  PurchaseOrder,
  PurchaseOrderItem,
  PurchaseOrderStatus,
  ReceivePurchaseOrderDto,
} from './types';

type Context = { client: QueryClient };

/** What orders change, read again where a screen shows it. */
export function showOrders(client: QueryClient) {
  refresh(client, poKeys.all, inventoryKeys.all, recipeKeys.all);
  readStockNow(client);
}

const ENDINGS = {
  onSuccess: (_answer: unknown, _input: unknown, _before: unknown, { client }: Context) =>
    showOrders(client),
  // A colleague may have taken the step that is refused.
  onError: (_error: unknown, _input: unknown, _before: unknown, { client }: Context) =>
    showOrders(client),
};

/** Of one order. A step counts as running until the order shows it, and with it the next one. */
const showOrder = (id: string) => ({
  ...ENDINGS,
  async onSuccess(_answer: unknown, _input: unknown, _before: unknown, { client }: Context) {
    showOrders(client);
    await client.invalidateQueries({ queryKey: poKeys.detail(id) }, { cancelRefetch: false });
  },
});

const oneOfSeveral = mutationOptions({ mutationFn: (order: NewOrder) => orderOnce(order) });

/** Whoever creates a shop's two hundred calls `showOrders` once: the whole stock would be read after each. */
export const useCreateSeveralOrders = () => useMutation(oneOfSeveral);

const createMutation = mutationOptions({ ...oneOfSeveral, ...ENDINGS });

export const useCreatePurchaseOrder = () => useMutation(createMutation);

const stepMutation = (id: string, step: string, outcome: PurchaseOrderStatus) =>
  mutationOptions<unknown, Error, void>({
    mutationFn: (_, { client }) =>
      takeStep({
        send: () => apiClient.post(orderPath(id, step)).json(),
        read: () => readNow(client, purchaseOrderQuery(id)),
        isDone: ({ status }) => status === outcome,
      }),
    ...showOrder(id),
  });

export const useApprovePurchaseOrder = (id: string) =>
  useMutation(stepMutation(id, 'approve', 'APPROVED'));

export const useCancelPurchaseOrder = (id: string) =>
  useMutation(stepMutation(id, 'cancel', 'CANCELLED'));

const sendMutation = (id: string) =>
  mutationOptions({
    // An order that was sent before only answers its token again.
    mutationFn: () =>
      sendAgainIfInDoubt(() =>
        apiClient.post(orderPath(id, 'send')).json<Pick<PurchaseOrder, 'publicToken'>>(),
      ),
    ...ENDINGS,
  });

export const useSendPurchaseOrder = (id: string) => useMutation(sendMutation(id));

/** `seen` are the lines from which people worked out what came. */
type Delivery = ReceivePurchaseOrderDto & { seen: readonly PurchaseOrderItem[] };

const receiveMutation = (id: string) =>
  mutationOptions({
    mutationFn: ({ seen, ...delivery }: Delivery, { client }) =>
      receiveOnce(client, id, delivery, seen),
    ...showOrder(id),
  });

export const useReceivePurchaseOrder = (id: string) => useMutation(receiveMutation(id));

const configMutation = mutationOptions({
  mutationFn: (approvalRequired: boolean) =>
    changeFields('purchase-orders/config', { approvalRequired }),
  // Until it is read again, the switch would fall back.
  async onSuccess(_answer, approvalRequired, _before, { client }) {
    client.setQueryData<PoConfig>(poKeys.config(), { approvalRequired });
    await client.invalidateQueries({ queryKey: poKeys.config() });
  },
});

export const useUpdatePoConfig = () => useMutation(configMutation);

import { mutationOptions, type QueryClient, useMutation } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { isApprovalRequiredError } from '@/core/errors/approvalErrors';
import { takeStep } from '@/core/writes/takeStep';
import { fetchOnlineOrder, onlineOrderPath, ooKeys } from './onlineOrderQueries';
import { readOnlineOrderAgain, showOnlineOrder } from './showOnlineOrder';
import type { OnlineOrder } from './types';

type OrderStep<Answer> = {
  id: string;
  send: () => Promise<Answer>;
  /** What the order itself answers once the step was taken. */
  answerOf: (order: OnlineOrder) => Answer | null;
};

/** An order becomes a sale once. */
const takeOrderStep = <Answer extends object>({ id, send, answerOf }: OrderStep<Answer>) =>
  takeStep<Answer>({
    send,
    isEcho: (refusal) => !isApprovalRequiredError(refusal),
    read: async () => answerOf(await fetchOnlineOrder(id)),
  });

const ifSold = (order: OnlineOrder) => (order.convertedToPosOrderId ? order : null);

/** A colleague may have accepted it unpaid. */
const ifPaid = (order: OnlineOrder) => (order.paymentStatus === 'PAID' ? ifSold(order) : null);

const claimMutation = mutationOptions({
  mutationFn: (id: string) =>
    takeOrderStep<OnlineOrder>({
      id,
      send: () => apiClient.post(onlineOrderPath(id, 'claim')).json(),
      answerOf: ifSold,
    }),
  onSuccess: (order, _id, _before, { client }) => keepAnswer(client, order),
  // A refusal mostly means that a colleague was faster.
  onError: (_error, id, _before, { client }) => readAgain(client, id),
});

/**
 * The first half of accepting an order: nobody else can take it now. Answers the order, which may be a
 * sale already.
 */
export const useClaimOnlineOrder = () => useMutation(claimMutation);

const convertMutation = mutationOptions({
  mutationFn: ({ id, headers }: { id: string; headers?: Record<string, string> }) =>
    takeOrderStep<object>({
      id,
      send: () => apiClient.post(onlineOrderPath(id, 'convert'), { headers }).json(),
      answerOf: ifSold,
    }),
  onSettled: (_answer, _error, { id }, _before, { client }) => readAgain(client, id),
});

/** The second half: it becomes a sale and goes to the kitchen. */
export const useConvertOnlineOrder = () => useMutation(convertMutation);

type ReadAgain = {
  /** Nobody answered, or the server refused: it is done, but perhaps by a colleague. */
  isReadAgain?: boolean;
};

type Collected = ReadAgain & { posOrderId: string };

const collectMutation = mutationOptions({
  mutationFn: ({ id, ...json }: { id: string; paymentMethodId: string }) =>
    takeOrderStep<Collected>({
      id,
      send: () => apiClient.post(onlineOrderPath(id, 'collect-prepay'), { json }).json(),
      answerOf(order) {
        const posOrderId = ifPaid(order)?.convertedToPosOrderId;
        return posOrderId ? { posOrderId, isReadAgain: true } : null;
      },
    }),
  onSettled: (_answer, _error, { id }, _before, { client }) => readAgain(client, id),
});

/** Charges an order that has to be paid before it is made; it becomes a sale in the same step. */
export const useCollectPrepay = () => useMutation(collectMutation);

const transferMutation = mutationOptions({
  mutationFn: ({ id }: { id: string }) =>
    takeOrderStep<OnlineOrder & ReadAgain>({
      id,
      send: () => apiClient.post(onlineOrderPath(id, 'confirm-transfer')).json(),
      answerOf: (order) => ifPaid(order) && { ...order, isReadAgain: true },
    }),
  onSettled: (_answer, _error, { id }, _before, { client }) => readAgain(client, id),
});

/** Somebody has seen the customer's bank transfer arrive; the order becomes a sale in the same step. */
export const useConfirmTransfer = () => useMutation(transferMutation);

export type Rejected = {
  order: OnlineOrder;
  /** Whether the service has confirmed it. Otherwise a colleague may have rejected it for the same reason. */
  isConfirmed: boolean;
};

const rejectMutation = mutationOptions({
  mutationFn: ({ id, reason }: { id: string; reason: string }) =>
    takeOrderStep<Rejected>({
      id,
      async send() {
        const path = onlineOrderPath(id, 'reject');
        const order = await apiClient.post(path, { json: { reason } }).json<OnlineOrder>();
        return { order, isConfirmed: true };
      },
      answerOf: (order) =>
        order.status === 'CANCELLED' && order.rejectedReason === reason
          ? { order, isConfirmed: false }
          : null,
    }),
  onSuccess: ({ order }, _input, _before, { client }) => keepAnswer(client, order),
  onError: (_error, { id }, _before, { client }) => readAgain(client, id),
});

export const useRejectOnlineOrder = () => useMutation(rejectMutation);

type BatchResult = {
  succeeded?: { posOrderId: string }[];
  failed?: { message: string }[];
};

const batchAcceptMutation = mutationOptions({
  mutationFn: (orderIds: string[]) =>
    apiClient.post('online-orders/batch-accept', { json: { orderIds } }).json<BatchResult>(),
  onSuccess: (_result, _ids, _before, { client }) => readListsAgain(client),
});

export const useBatchAcceptOnlineOrders = () => useMutation(batchAcceptMutation);

async function keepAnswer(client: QueryClient, order: OnlineOrder) {
  const queryKey = ooKeys.detail(order.id);
  // What is being read may be from before: a rejected order would be offered again.
  await client.cancelQueries({ queryKey, exact: true });
  client.setQueryData(queryKey, order);
  showOnlineOrder(client, order);
}

/** Nobody waits for it: the caller's write is done. */
const readAgain = (client: QueryClient, id: string) => void readOnlineOrderAgain(client, id);

function readListsAgain(client: QueryClient) {
  void client.invalidateQueries({ queryKey: ooKeys.lists() });
}

/* The rest of what the service offers here. No screen uses it yet. */

const batchRejectMutation = mutationOptions({
  mutationFn: ({ orderIds, reason }: { orderIds: string[]; reason: string }) =>
    apiClient
      .post('online-orders/batch-reject', { json: { orderIds, reason } })
      .json<BatchResult>(),
  onSuccess: (_result, _input, _before, { client }) => readListsAgain(client),
});

export const useBatchRejectOnlineOrders = () => useMutation(batchRejectMutation);

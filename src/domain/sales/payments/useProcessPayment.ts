import { mutationOptions, useMutation } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { availabilityKeys, orderKeys, sessionKeys, tableKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { showErrorToast } from '@/core/errors/errorToast';
import { orderPath } from '@/domain/orders/ordersApi';
import { sendPayment } from '../offline-queue/sendPayment';
import type { SendRequest } from '../offline-queue/serverRecords';
import type { CreatePaymentDto } from './types';

export type OrderPaymentInput = { orderId: string; dto: CreatePaymentDto };

const send: SendRequest = (path, method, json) => apiClient(path, { method, json }).json<unknown>();

export const processPaymentMutation = mutationOptions({
  async mutationFn({ orderId, dto }: OrderPaymentInput) {
    const path = orderPath(orderId, 'payments');
    const created = await sendPayment(send, path, dto);
    if (created) await sendPayment(send, path, created);
  },
  // After a failure, too: the money may be in, or a colleague has changed the order.
  onSettled: (_answer, _error, { orderId }, _before, { client }) =>
    refresh(
      client,
      orderKeys.detail(orderId),
      orderKeys.lists(),
      sessionKeys.all,
      tableKeys.all,
      availabilityKeys.all,
    ),
  onError: showErrorToast,
});

/** Creates a payment and completes it. Sent again with the same id, it goes on where it stopped. */
export const useProcessPayment = () => useMutation(processPaymentMutation);

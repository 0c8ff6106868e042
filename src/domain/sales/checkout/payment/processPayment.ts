import { mutationOptions, useMutation } from '@tanstack/react-query';
import { requestPermissionResync } from '@/core/api/apiClient';
import { availabilityKeys, orderKeys, sessionKeys, tableKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { isApprovalRequiredError } from '@/core/errors/approvalErrors';
import { busyText } from '@/core/errors/busyText';
import { showErrorToast } from '@/core/errors/errorToast';
import { mayBeDone } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { runMutation } from '@/core/writes/runMutation';
import { readCardEarly } from '@/domain/guests/gift-cards/earlyReadings';
import { explainMissingCard } from '@/domain/guests/gift-cards/explainMissingCard';
import { explainRefusedCard } from '@/domain/guests/gift-cards/explainRefusedCard';
import { orderPath } from '@/domain/orders/ordersApi';
import { LeftToOthers } from '../../payments/LeftToOthers';
import { leaveCard } from '../../payments/leftCards';
import { noteTaken } from '../../payments/takenJustNow';
import type { CreatePaymentDto } from '../../payments/types';
import { refusalOf } from '../../requests/refusal';
import { send } from '../../requests/send';
import { completePayment, createPayment } from '../../requests/sendPayment';
import { SaleProblem } from '../../SaleProblem';
import { judgeCard } from './judgeCard';
import { refuseOthersCharge } from './refuseOthersCharge';

export type OrderPaymentInput = {
  orderId: string;
  /** With the server's id when it is created already. */
  dto: CreatePaymentDto & { paymentId?: string };
  /** The last look at the order: no money is taken when this fails. */
  check?: () => Promise<unknown>;
  /** Whoever pays tries again, queues it or says what to do, so that no answer is no failure to tell. */
  isRetried?: boolean;
  /** A colleague has begun it: where they have completed it meanwhile, the money is theirs. */
  isOthers?: boolean;
  /** By a gift card whose code only the service has. Nobody has pressed for it, or hears that the card refuses. */
  isCardAlone?: boolean;
};

export type Pay = (payment: OrderPaymentInput) => Promise<unknown>;

/** By which screens see that one is under way. */
export const PAYMENT_KEY = ['payment'];

export const processPaymentMutation = mutationOptions({
  mutationKey: PAYMENT_KEY,
  async mutationFn({ orderId, dto, check, isOthers, isCardAlone }: OrderPaymentInput) {
    const path = orderPath(orderId);
    const { giftCardCode } = dto;
    const card = giftCardCode ? { ...dto, giftCardCode } : null;
    const explainCard = card ? explainRefusedCard(card) : undefined;
    await refuseOthersCharge(dto);
    const isNewCard = card && !dto.paymentId;
    if (isNewCard && check) readCardEarly(card.giftCardCode);
    // A gift card may give its money when the payment is created, or when it is completed.
    if (giftCardCode) await check?.();
    if (isNewCard) await judgeCard(orderId, card);
    const paymentId =
      dto.paymentId ?? (await createPayment(send, path, dto, 'people').catch(explainCard));
    if (!giftCardCode) await check?.();
    const payment = { ...dto, paymentId };
    await completePayment(send, path, payment, isOthers)
      .catch(isCardAlone ? explainMissingCard : explainCard)
      .catch((error: unknown) => {
        if (refusalOf(error).isByCard) leaveCard(paymentId);
        throw isApprovalRequiredError(error) ? new LeftToOthers() : error;
      });
    noteTaken(orderId, paymentId, dto);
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
  onError(error, { isRetried, isCardAlone }) {
    // Whoever charges may have another role since.
    if (httpStatusOf(error) === 403) requestPermissionResync();
    // The screen that charges shows such a problem itself.
    const { conflict, isByCard } = refusalOf(error);
    const isOfService =
      mayBeDone(error) || busyText(error) !== undefined || conflict === 'POS_PAYMENT_OVERPAY';
    const isTold =
      error instanceof SaleProblem || (isRetried && isOfService) || (isCardAlone && isByCard);
    if (!isTold) showErrorToast(error);
  },
});

/** Creates a payment and completes it. Sent again with the same id, it goes on where it stopped. */
export const useProcessPayment = () => useMutation(processPaymentMutation);

/** For screens that a payment's progress would draw anew. */
export const processPayment: Pay = (payment) => runMutation(processPaymentMutation, payment);

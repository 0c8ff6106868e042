import type { CreatePaymentDto } from './types';

type Paid = {
  paymentMethodId: string;
  amount: string | number;
  tip?: string | number | null;
};

/** Whether a payment is one by the same tender. Which gift card it was for, nobody can see. */
export const isSamePayment = (
  { paymentMethodId, amount, tip }: Paid,
  wanted: Paid & Pick<CreatePaymentDto, 'giftCardCode'>,
) =>
  !wanted.giftCardCode &&
  paymentMethodId === wanted.paymentMethodId &&
  Number(amount) === Number(wanted.amount) &&
  Number(tip ?? wanted.tip ?? 0) === Number(wanted.tip ?? 0);

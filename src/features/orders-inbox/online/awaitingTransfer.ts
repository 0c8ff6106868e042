import type { OnlineOrder } from '@/domain/orders/online/types';

type Payable = Pick<OnlineOrder, 'status' | 'paymentStatus' | 'paymentMethodId'>;

/** The customer says that they paid; somebody has to see the money arrive. */
export const isAwaitingTransfer = ({ status, paymentStatus, paymentMethodId }: Payable) =>
  status === 'PENDING' && paymentStatus === 'PENDING' && Boolean(paymentMethodId);

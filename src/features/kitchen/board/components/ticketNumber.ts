import type { KdsOrder } from '@/domain/kds/types';

export const ticketNumber = ({ orderNumber }: Pick<KdsOrder, 'orderNumber'>) =>
  orderNumber === null ? '—' : `#${orderNumber}`;

import { randomId } from '../../offline-ids/offlineIds';
import { NOTHING_SENT, type SaleProgress } from './types';

/** The record of an account that is shared out. `hasSurcharge`: of a tender that was tried before. */
export const accountSale = (orderId: string, hasSurcharge: boolean): SaleProgress => ({
  ...NOTHING_SENT,
  isAccount: true,
  cartId: randomId(),
  tenantId: null,
  lines: [],
  orderId,
  hasSurcharge,
});

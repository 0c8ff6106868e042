import { toDecimal } from '@/core/money/money';
import { useOfflineSales } from '@/domain/sales/offline-queue/useOfflineSales';

/** The cash in this drawer that the server's figures know nothing of: this device still has to send its sales. */
export const useUnsentCash = (sessionId: string): number =>
  useOfflineSales()
    .sales.filter(({ drawer }) => drawer?.tillId === sessionId)
    .reduce((sum, { drawer }) => sum.plus(drawer?.cash ?? 0), toDecimal(0))
    .toNumber();

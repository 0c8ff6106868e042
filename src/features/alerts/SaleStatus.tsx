/*
 * Turns a sale's status into a badge: "failed" shows as an error, whatever else as pending.
 */
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import { Badge } from '@/ui';
import { colors } from '@/ui/tokens';

export const SaleStatus = ({ status }: Pick<OfflineSale, 'status'>) =>
  status === 'failed' ? (
    <Badge label="Con error" color={colors.danger} />
  ) : (
    <Badge label="Pendiente" />
  );

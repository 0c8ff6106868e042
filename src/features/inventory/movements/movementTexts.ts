/*
 * Gives movements their author label, direction and color.
 */
import type { InventoryMovement } from '@/domain/stock/inventory/types';
import { colors } from '@/ui/tokens';

const AUTHORS: Readonly<Record<string, string>> = {
  ORDER_DEDUCTION: 'Venta',
  ORDER_RETURN: 'Devolución',
};

/**
 * A name on the movement wins; without one, the type decides, and unlisted types fall to
 * 'Sistema'.
 */
export const movementAuthorLabel = ({
  type,
  createdByName,
}: Pick<InventoryMovement, 'type' | 'createdByName'>): string =>
  createdByName || (AUTHORS[type] ?? 'Sistema');

export const isInflow = (delta: string) => Number(delta) >= 0;

export const movementColorClass = (delta: string) =>
  isInflow(delta) ? colors.success : colors.danger;

/*
 * Turns the type of a stock movement into its Spanish label; a type without one is shown as it
 * came.
 */
import type { InventoryMovement } from './types';

const LABELS: Readonly<Record<string, string>> = {
  ORDER_DEDUCTION: 'Venta',
  ORDER_RETURN: 'Devolución',
  MANUAL_ADJUSTMENT: 'Ajuste manual',
  STOCK_RECEIPT: 'Recepción',
  INITIAL_COUNT: 'Conteo inicial',
  WASTE_WRITE_OFF: 'Merma',
};

export const movementTypeLabel = (type: InventoryMovement['type']): string => LABELS[type] ?? type;

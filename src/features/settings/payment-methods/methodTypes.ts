/*
 * Gives payment method types their Spanish labels and derives the list of types from the same
 * table; a type without a label is shown by its raw value.
 */
import type { PaymentMethodType } from '@/domain/sales/payments/types';

export const TYPE_LABEL: Readonly<Record<PaymentMethodType, string>> = {
  CASH: 'Efectivo',
  CARD: 'Tarjeta (débito/crédito)',
  DIGITAL_WALLET: 'Billetera digital',
  TRANSFER: 'Transferencia',
  GIFT_CARD: 'Gift card',
  ONLINE: 'Pago online',
  OTHER: 'Otro',
};

export const PAYMENT_METHOD_TYPES = Object.keys(TYPE_LABEL) as PaymentMethodType[];

/** The server knows types that this app doesn't. */
export const typeLabel = (type: string) =>
  (TYPE_LABEL as Readonly<Record<string, string>>)[type] ?? type;

/*
 * Builds a WhatsApp link to an online order's customer, with a greeting already written that names
 * the order and its total.
 */
import { formatCLP } from '@/core/money/money';
import { buildWhatsAppUrl } from '@/core/text/whatsApp';
import type { OnlineOrder } from './types';

type Greeted = Pick<OnlineOrder, 'customerName' | 'shortCode' | 'total'>;

export function customerChatMessage({ customerName, shortCode, total }: Greeted): string {
  // A name of blanks trims to an empty string, so it is greeted like a missing one.
  const name = customerName?.trim();
  const greeting = name ? `Hola ${name}` : 'Hola';
  const code = shortCode ? ` #${shortCode}` : '';
  return `${greeting}, te escribo por tu pedido${code} (total ${formatCLP(total)}).`;
}

/** Null when the customer's phone can't be written to. */
export const buildCustomerChatUrl = (order: Greeted & Pick<OnlineOrder, 'customerPhone'>) =>
  buildWhatsAppUrl(order.customerPhone, customerChatMessage(order));

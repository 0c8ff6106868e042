/*
 * Renders the orders inbox, relying on the layout's checks.
 */
import { OrdersInboxPage } from '@/features/orders-inbox/OrdersInboxPage';

export default function OrdersRoute() {
  return <OrdersInboxPage />;
}

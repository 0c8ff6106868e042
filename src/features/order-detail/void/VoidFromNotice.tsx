import { useEffect } from 'react';
import { askToVoid, useOrderToVoid } from '@/domain/sales/checkout/given-up/orderToVoid';
import { VoidOrderSheet } from '../VoidOrderSheet';

const close = () => askToVoid(null);
const ignore = () => undefined;

/** For notices that offer to void an order. */
export function VoidFromNotice() {
  const order = useOrderToVoid();
  // The next user must not find it open.
  useEffect(() => close, []);
  if (!order) return null;
  const { id, label } = order;
  return <VoidOrderSheet orderId={id} orderLabel={label} onVoided={ignore} onClose={close} />;
}

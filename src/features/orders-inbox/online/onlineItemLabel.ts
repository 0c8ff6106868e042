/*
 * Builds the one-line name of an ordered item. A missing or empty variant is dropped together with
 * its separator.
 */
import type { OnlineOrderItem } from '@/domain/orders/online/types';

type Named = Pick<OnlineOrderItem, 'quantity' | 'productNameSnapshot' | 'variantNameSnapshot'>;

/** "2× Barros Luco · Grande" */
export const onlineItemLabel = ({ quantity, productNameSnapshot, variantNameSnapshot }: Named) =>
  [`${quantity}× ${productNameSnapshot}`, variantNameSnapshot].filter(Boolean).join(' · ');

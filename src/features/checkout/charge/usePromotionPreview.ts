import { useEffect, useState, useSyncExternalStore } from 'react';
import { mapDraftItem } from '@/domain/orders/orderItems';
import { quoteOrderPromotions } from '@/domain/orders/ordersApi';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { isOnline } from '@/domain/sales/offline-queue/offlineQueue';
import { network } from '@/platform/network';

/** A coupon is typed letter by letter. */
const PAUSE_MS = 400;

export type PromotionPreview = {
  /** In whole pesos. */
  discount: number;
  /** Missing until the server has judged a coupon. */
  couponValid?: boolean;
  couponReason?: string;
  loading: boolean;
};

export const NO_PROMOTION: PromotionPreview = { discount: 0, loading: false };

/** What the server will take off the cart for its promotions and the coupon. */
export function usePromotionPreview(couponCode: string): PromotionPreview {
  const items = useActiveOrderStore((cart) => cart.items);
  const diningMode = useActiveOrderStore((cart) => cart.diningMode);
  // Without network nothing is taken off, and a discount still shown would leave the till short.
  const canAsk = useSyncExternalStore(network.subscribe, isOnline, isOnline) && items.length > 0;
  const [preview, setPreview] = useState(NO_PROMOTION);
  const code = couponCode.trim();

  useEffect(() => {
    if (!canAsk) {
      setPreview(NO_PROMOTION);
      return;
    }
    let isCurrent = true;
    setPreview((last) => ({ ...last, loading: true }));
    const timer = setTimeout(async () => {
      const body = {
        items: items.map(mapDraftItem),
        diningMode,
        ...(code && { couponCode: code }),
      };
      const answer = await quoteOrderPromotions(body).then(read, () => NO_PROMOTION);
      if (isCurrent) setPreview(answer);
    }, PAUSE_MS);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [canAsk, items, diningMode, code]);

  return canAsk ? preview : NO_PROMOTION;
}

type Quote = Awaited<ReturnType<typeof quoteOrderPromotions>>;

const read = ({ promotionDiscount, coupon }: Quote): PromotionPreview => ({
  discount: Math.max(0, Math.round(Number(promotionDiscount) || 0)),
  couponValid: coupon?.valid,
  couponReason: coupon?.reason ?? undefined,
  loading: false,
});

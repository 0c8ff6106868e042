import { useEffect, useState } from 'react';
import { mayPassLater } from '@/core/errors/failedWrite';
import { mapDraftItem } from '@/domain/orders/orderItems';
import { quoteOrderPromotions } from '@/domain/orders/ordersApi';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { useIsOnline } from '@/domain/sales/offline-queue/sending/offlineQueue';

/** A coupon is typed letter by letter. */
const PAUSE_MS = 400;
/** Until then the customer is told too high a sum, and may pay it at the card terminal. */
const RETRY_MS = 2000;

export type PromotionPreview = {
  /** Whether the server has said so. */
  isRead: boolean;
  /** In whole pesos. */
  discount: number;
  /** Missing until the server has judged a coupon. */
  couponValid?: boolean;
  couponReason?: string;
  loading: boolean;
};

export const NO_PROMOTION: PromotionPreview = { isRead: false, discount: 0, loading: false };

/**
 * What the server will take off the cart for its promotions and the coupon. After a failure it is asked
 * again: a colleague may have used the coupon up, which must not go on as applied.
 */
export function usePromotionPreview(couponCode: string, failure: string | null): PromotionPreview {
  const items = useActiveOrderStore((cart) => cart.items);
  const diningMode = useActiveOrderStore((cart) => cart.diningMode);
  // Without network nothing is taken off, and a discount still shown would leave the till short.
  const isOnline = useIsOnline();
  const canAsk = isOnline && items.length > 0;
  const [preview, setPreview] = useState(NO_PROMOTION);
  const code = couponCode.trim();
  const [heard, setHeard] = useState({ failure, count: 0 });
  if (failure !== heard.failure) {
    setHeard({ failure, count: heard.count + (failure ? 1 : 0) });
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: another failure is an occasion to ask.
  useEffect(() => {
    if (!canAsk) {
      setPreview(NO_PROMOTION);
      return;
    }
    setPreview((last) => ({ ...last, loading: true }));
    const body = { items: items.map(mapDraftItem), diningMode, ...(code && { couponCode: code }) };
    let isCurrent = true;
    // Without one, the sum has to be right before anybody reaches for "Exacto".
    let timer = setTimeout(ask, code ? PAUSE_MS : 0);
    async function ask() {
      const answer = await quoteOrderPromotions(body).then(read, notRead);
      if (!isCurrent) return;
      setPreview(answer);
      if (answer.loading) timer = setTimeout(ask, RETRY_MS);
    }
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [canAsk, items, diningMode, code, heard.count]);

  return canAsk ? preview : NO_PROMOTION;
}

type Quote = Awaited<ReturnType<typeof quoteOrderPromotions>>;

const read = ({ promotionDiscount, coupon }: Quote): PromotionPreview => ({
  isRead: true,
  discount: Math.max(0, Math.round(Number(promotionDiscount) || 0)),
  couponValid: coupon?.valid,
  couponReason: coupon?.reason ?? undefined,
  loading: false,
});

/** Still on its way where another try may bring it. */
const notRead = (error: unknown): PromotionPreview => ({
  ...NO_PROMOTION,
  loading: mayPassLater(error),
});

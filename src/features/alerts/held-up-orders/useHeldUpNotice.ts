import { useEffect, useRef } from 'react';
import { addToast, dismissNotice } from '@/core/notices/addToast';
import { useCurrentUser } from '@/core/session/currentUserStore';
import { useOfflineSales } from '@/domain/sales/offline-queue/decisions/useOfflineSales';
import { withdrawUnreached } from '@/printing/kitchen-tickets/ticketNotices';
import { heldUpNotice } from './heldUpTexts';

/**
 * Names the orders whose guests wait in vain: at once to whoever has the device, and again to everybody who signs
 * in, until somebody decides. No other device knows of them.
 */
export function useHeldUpNotice(onOpen: () => void) {
  const { sales } = useOfflineSales();
  const userId = useCurrentUser()?.id;
  const orders = sales.filter(({ isHeldUp }) => isHeldUp);
  const told = useRef({ notice: '', to: userId, keys: new Set<string>() });
  const news = orders.map(({ key, error }) => `${key} ${error}`).join('|');

  // biome-ignore lint/correctness/useExhaustiveDependencies: the news tell of every change.
  useEffect(() => {
    const { notice, to, keys: before } = told.current;
    const keys = new Set(news ? news.split('|') : []);
    const known = to === userId ? before : new Set<string>();
    const text = heldUpNotice(orders);
    const isNew = [...keys].some((key) => !known.has(key));
    told.current = { notice, to: userId, keys };
    if (!text) dismissNotice(notice);
    else if (isNew) {
      void withdrawUnreached();
      told.current.notice = addToast({
        ...text,
        color: 'warning',
        timeout: 0,
        dedupeKey: 'held-up orders',
        action: { label: 'Resolver', onPress: onOpen },
      });
    }
  }, [news, userId]);
}

import { useEffect, useRef, useState } from 'react';
import { addToast } from '@/core/notices/addToast';
import type { Product } from '@/domain/catalog/products/types';
import { type ScanHandlers, scanToCart } from '@/domain/sales/scanning/scanToCart';
import type { ProductAddFlow } from '../add/useProductAddFlow';

type ScanMatches = { code: string; items: Product[] };

type AddFlow = Pick<ProductAddFlow, 'select' | 'selectScanned'>;

/** What the terminal does with codes that are no product. */
type CodeHandlers = Pick<ScanHandlers, 'onOrderToken' | 'onQrPoint' | 'onGiftCard'>;

export type TerminalScan = ReturnType<typeof useTerminalScan>;

export function useTerminalScan(
  { select, selectScanned }: AddFlow,
  codes: CodeHandlers,
  isElsewhere: boolean,
) {
  const [matches, setMatches] = useState<ScanMatches | null>(null);
  /** As it is by the time that a slow service has found a code. */
  const hasGoneOn = useRef(isElsewhere);
  useEffect(() => {
    hasGoneOn.current = isElsewhere;
  });

  /** Whether something else takes over from the camera. Otherwise the next code can be read. */
  async function scan(code: string, { hidesCart = false } = {}): Promise<boolean> {
    let isHandedOver = false;
    const handOver = (product: Product) => {
      isHandedOver = true;
      selectScanned(product);
    };
    const outcome = await scanToCart({
      ...codes,
      hasGoneOn: () => hasGoneOn.current,
      onWeighed: handOver,
      onOpenPrice: handOver,
      onAdded: hidesCart ? tellAdded : undefined,
      onMultiple: (text, items) => setMatches({ code: text, items }),
    })(code);
    return isHandedOver || TAKES_OVER.has(outcome);
  }

  return {
    scan,
    matches,
    pickMatch(product: Product) {
      select(product);
      setMatches(null);
    },
    clearMatches: () => setMatches(null),
  };
}

/** Whoever sees nothing happen reads the code once more, and sells two. */
const tellAdded = ({ name }: Product) =>
  addToast({ title: `Se agregó ${name}`, color: 'success', dedupeKey: 'scanned' });

const TAKES_OVER: ReadonlySet<string> = new Set([
  'order-token',
  'qr-point',
  'gift-card',
  'multiple',
]);

import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { printByHand } from './printByHand';

/** For people who want the kitchen tickets of an order on paper, wherever they belong. */
export function usePrintByHand() {
  const { run, isRunning } = useOneAtATime();
  return {
    isPrinting: isRunning,
    print: (orderId: string, tableLabel?: string | null) =>
      run(() => printByHand({ orderId, tableLabel })),
  };
}

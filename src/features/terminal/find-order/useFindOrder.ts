/*
 * Turns a typed number into one order, a choice or a notice. A search clears the last outcome,
 * asks for the branch's open orders and then either calls onFound or sets one of the two states
 * that the sheet draws.
 */
import { useState } from 'react';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { openOrdersNumbered } from '@/domain/orders/openOrdersNumbered';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { scannedOrderAction } from '@/domain/sales/scanning/scannedOrderAction';

export function useFindOrder(onFound: (order: PosOrder) => void) {
  const branchId = useCurrentUserStore((user) => user.activeBranchId);
  const isMounted = useIsMounted();
  const [text, setText] = useState('');
  const [isSearching, setSearching] = useState(false);
  const [notice, setNotice] = useState<string | null>(null);
  const [matches, setMatches] = useState<PosOrder[]>([]);

  async function search() {
    // The keyboard's search key can start it too, while one is running.
    if (isSearching) return;
    if (!text) return setNotice('Ingresá un número de orden válido.');
    setNotice(null);
    setMatches([]);
    setSearching(true);
    try {
      const { open, hasClosed } = await openOrdersNumbered(text, branchId);
      const [first] = open;
      // Several are always a choice. A single one is looked at more closely, and if that read
      // fails, the catch below answers for it.
      const isChosen = open.length > 1 || (first && (await waitsForHandOver(first)));
      // Nobody waits any more for an order whose search was closed.
      if (!isMounted()) return;
      if (isChosen) setMatches(open);
      else if (first) onFound(first);
      else setNotice(hasClosed ? closedNotice(text) : `No se encontró la orden #${text}.`);
    } catch {
      setNotice('No se pudo buscar. Revisá la conexión.');
    } finally {
      // Runs after the early return as well.
      setSearching(false);
    }
  }

  return {
    text,
    // Keeps digits and drops leading zeros, but never the last digit: "#0042" becomes "42", and
    // "000" becomes "0".
    setText: (typed: string) => setText(typed.replace(/\D/g, '').replace(/^0+(?=\d)/, '')),
    search: () => void search(),
    isSearching,
    notice,
    matches,
  };
}

/** Acting on it would end the order, and the number may be mistyped: people see first whose it is. */
async function waitsForHandOver(order: PosOrder): Promise<boolean> {
  // Lists hardly wait for what was paid on the web.
  const now = order.paidOnWeb === null ? await fetchOrderById(order.id) : order;
  // Only an order whose next step is the hand-over needs a confirming tap.
  return scannedOrderAction(now) === 'deliver';
}

const closedNotice = (orderNumber: string) => `La orden #${orderNumber} ya fue cobrada o anulada.`;

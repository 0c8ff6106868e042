import { useState } from 'react';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { openOrdersNumbered } from '@/domain/orders/openOrdersNumbered';
import type { PosOrder } from '@/domain/orders/types';

export function useFindOrder(onFound: (order: PosOrder) => void) {
  const branchId = useCurrentUserStore((user) => user.activeBranchId);
  const isMounted = useIsMounted();
  const [text, setText] = useState('');
  const [isSearching, setSearching] = useState(false);
  const [notice, setNotice] = useState<string | null>(null);
  const [matches, setMatches] = useState<PosOrder[]>([]);

  async function search() {
    if (isSearching) return;
    if (!text) return setNotice('Ingresá un número de orden válido.');
    setNotice(null);
    setMatches([]);
    setSearching(true);
    try {
      const { open, hasClosed } = await openOrdersNumbered(text, branchId);
      // Nobody waits any more for an order whose search was closed.
      if (!isMounted()) return;
      const [first] = open;
      if (first && open.length === 1) onFound(first);
      else if (first) setMatches(open);
      else setNotice(hasClosed ? closedNotice(text) : `No se encontró la orden #${text}.`);
    } catch {
      setNotice('No se pudo buscar. Revisá la conexión.');
    } finally {
      setSearching(false);
    }
  }

  return {
    text,
    setText: (typed: string) => setText(typed.replace(/\D/g, '').replace(/^0+(?=\d)/, '')),
    search: () => void search(),
    isSearching,
    notice,
    matches,
  };
}

const closedNotice = (orderNumber: string) => `La orden #${orderNumber} ya fue cobrada o anulada.`;

import { useEffect, useState } from 'react';
import { toDecimal } from '@/core/money/money';
import { cashVarianceStatus } from '@/domain/till/cashVariance';
import { expectedCashOf } from '@/domain/till/expectedCash';
import { useSessionExpectedCash, useSessionOpenOrders } from '@/domain/till/tillQueries';
import type { PosSession } from '@/domain/till/types';
import { useCloseSession } from './useCloseSession';

export function useCloseSessionFlowState(session: PosSession, onClose: () => void) {
  const {
    data: figures,
    isPending: isLoading,
    isFetching,
    refetch: readFigures,
  } = useSessionExpectedCash(session.id);
  const { data: openOrders = [], refetch: readOpenOrders } = useSessionOpenOrders(session.id);
  const closing = useCloseSession();
  const [typed, setTyped] = useState<string>();
  const [notes, setNotes] = useState('');

  // A drawer is counted against the sales up to now.
  useEffect(() => {
    void readFigures();
    void readOpenOrders();
  }, [readFigures, readOpenOrders]);

  // Until the answer is there, nobody knows whether the drawer is counted blind.
  const expected = isLoading ? null : expectedCashOf(session, figures);
  const isBlind = !isLoading && expected === null;
  const count = typed ?? (isBlind ? undefined : figures?.expectedCash);
  const counted = toDecimal(count || 0);
  const variance = expected === null ? null : cashVarianceStatus(counted.minus(expected));
  // Without any figure in the field, the till would close with all its cash missing.
  const isCounted = typed !== undefined || (count !== undefined && !isFetching);

  return {
    openOrders,
    expected,
    isBlind,
    variance,
    counted: typed ?? (counted.isZero() ? '' : counted.toFixed(0)),
    setCounted: setTyped,
    notes,
    setNotes,
    isClosing: closing.isPending,
    canClose: openOrders.length === 0 && isCounted,
    close() {
      const closingNotes = notes.trim();
      // Nobody can count the centavos that would be missing.
      const countedCash = Number(variance?.isBalanced ? expected : counted);
      const dto = { countedCash, ...(closingNotes && { closingNotes }) };
      closing.mutate(
        { sessionId: session.id, dto },
        { onSuccess: onClose, onError: () => void readOpenOrders() },
      );
    },
  };
}

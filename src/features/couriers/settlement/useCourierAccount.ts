import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { isUnanswered } from '@/core/errors/httpStatus';
import { addToast } from '@/core/notices/addToast';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import {
  useCourierSettlementPreview,
  useSettleCourier,
} from '@/domain/orders/couriers/courierQueries';
import type {
  CourierSettlementPreview,
  CourierSettlementResult,
} from '@/domain/orders/couriers/types';
import { activeSessionQuery } from '@/domain/till/tillQueries';
import { showDialog } from '@/ui';
import { netText, settlementNotice } from './settlementTexts';

/** What a courier has collected and is owed, and how to close it into the till that is open now. */
export function useCourierAccount(courierId: string, onClose: () => void) {
  const preview = useCourierSettlementPreview(courierId);
  const till = useTillOfNow();
  const { mutateAsync: settle, error } = useSettleCourier();
  const writes = useSheetWrites(onClose);
  const [note, setNote] = useState('');
  /** What stood on the screen when it was sent. It stays there until the answer has come. */
  const [sent, setSent] = useState<CourierSettlementPreview | null>(null);
  const isClosing = writes.isRunning;
  /** The answer was lost, and the figures from before it may be settled already. */
  const isLooking = !isClosing && error !== null && isUnanswered(error) && preview.isFetching;
  // Those that couldn't be read again may be, too.
  const read = preview.isError || isLooking ? undefined : preview.data;

  function close(shown: CourierSettlementPreview) {
    const notes = note.trim();
    void writes.send(async () => {
      setSent(shown);
      const result = await settle({
        courierId,
        ...(till.sessionId && { sessionId: till.sessionId }),
        ...(notes && { notes }),
      });
      // Here and not in the sheet, which may be gone.
      tellOf(shown, result);
    });
  }

  return {
    account: (isClosing && sent) || read,
    isLoading: !isClosing && (preview.isPending || (preview.isError && preview.isFetching)),
    isLooking,
    readAgain() {
      writes.refuse(null);
      void preview.refetch();
      void till.refetch();
    },
    till,
    note,
    setNote,
    close,
    isClosing,
    failure: writes.failure,
    /** What was sent, when it turns out to be done although its answer was lost. */
    closedUnheard: !isClosing && sent && read && read.deliveries < sent.deliveries ? sent : null,
  };
}

function useTillOfNow() {
  const { data, isError, isFetching, isFetchedAfterMount, refetch } = useQuery({
    ...activeSessionQuery(useCurrentBranchId()),
    // It may have been opened or closed on another device.
    refetchOnMount: 'always',
  });
  return {
    sessionId: data?.id,
    isRead: isFetchedAfterMount && !isError,
    isFailed: isError && !isFetching,
    refetch,
  };
}

function tellOf(shown: CourierSettlementPreview, result: CourierSettlementResult) {
  const notice = settlementNotice(shown, result);
  if (notice) {
    void showDialog({ ...notice, confirmLabel: 'Entendido' });
    return;
  }
  addToast({
    title: 'Cuenta cerrada',
    description: `${result.preview.deliveries} entregas · ${netText(result.preview)}`,
    color: 'success',
  });
}

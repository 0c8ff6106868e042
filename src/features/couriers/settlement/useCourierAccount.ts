import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { readInTime } from '@/core/cache/readInTime';
import { untilRead } from '@/core/cache/untilRead';
import { onServiceClock } from '@/core/dates/serviceClock';
import { mayBeDone, mayPassLater } from '@/core/errors/failedWrite';
import { toSafeDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { activeSessionQuery } from '@/domain/open-till/openTillQueries';
import {
  fetchCourierAccount,
  useCourierSettlementPreview,
  useSettleCourier,
} from '@/domain/orders/couriers/courierQueries';
import type {
  CourierSettlementPreview,
  CourierSettlementResult,
} from '@/domain/orders/couriers/types';
import type { ServerAmount } from '@/domain/orders/types';
import { useCashEntries } from '@/domain/till/useCashEntries';
import { showDialog } from '@/ui';
import { bookedPayQuery } from './bookedPay';
import { type CashOrigin, cashOriginsQuery, entriesOf } from './cashOrigins';
import { netText, settlementNotice } from './settlementTexts';
import { forgetAccount, noteAccountFirst, unheardAccountOf } from './unheardAccounts';

/** What a courier has collected and is owed, and how to close it into the till that is open now. */
export function useCourierAccount(courierId: string, courierName: string, onClose: () => void) {
  const branchId = useCurrentBranchId();
  const preview = useCourierSettlementPreview(courierId);
  const till = useTillOfNow();
  const { mutateAsync: settle, error } = useSettleCourier();
  const writes = useSheetWrites(onClose);
  const [note, setNote] = useState('');
  /** What stood on the screen when it was sent. It stays there until the answer has come. */
  const [{ shown: sent, openAt: sentAt }, setSent] = useState(
    () => unheardAccountOf(courierId) ?? NOTHING_SENT,
  );
  const isClosing = writes.isRunning;
  const client = useQueryClient();
  const originsOf = ({ cashCollected }: CourierSettlementPreview) =>
    cashOriginsQuery({
      courierId,
      courierName,
      cash: toSafeDecimal(cashCollected).toNumber(),
      branchId,
      tillId: till.sessionId,
    });
  const { data: origins = [] } = useQuery({
    ...originsOf(sent ?? preview.data ?? NOTHING_OPEN),
    enabled: till.isRead && preview.isSuccess && !isClosing,
  });
  const cash = useCashEntries(till.sessionId);
  const enter = (rows: readonly CashOrigin[]) => cash.offer(entriesOf(rows, courierName));
  /** The answer was lost, and the figures from before it may be settled already. */
  const isLooking =
    !isClosing &&
    (error === null ? sent !== null && !preview.data : mayBeDone(error)) &&
    (preview.isFetching || (preview.isError && mayPassLater(preview.error)));
  // Those that couldn't be read again may be, too.
  const read = preview.isError || isLooking ? undefined : preview.data;

  const payQuery = (openAt: number) =>
    bookedPayQuery({ courierName, tillId: till.sessionId, openAt });
  const paidOutSince = (openAt: number) =>
    readInTime(client.fetchQuery(payQuery(openAt))).catch(() => null);
  const closedUnheard =
    !isClosing && sent && read && read.deliveries < sent.deliveries ? sent : null;
  const pay = useQuery({
    ...payQuery(sentAt),
    enabled: closedUnheard !== null,
  });

  function close(shown: CourierSettlementPreview) {
    const notes = note.trim();
    void writes.send(async () => {
      // Over a dead line nothing leaves, and nobody has to wait with the money for an answer.
      await readInTime(fetchCourierAccount(courierId));
      const openAt = onServiceClock(preview.dataUpdatedAt);
      const own = { shown, openAt };
      setSent(own);
      await noteAccountFirst(courierId, own);
      const result = await settle({
        courierId,
        ...(till.sessionId && { sessionId: till.sessionId }),
        ...(notes && { notes }),
      });
      forgetAccount(courierId);
      // A colleague may have closed one of those tills meanwhile, and counted the money there.
      const closed = result.preview.deliveries > 0 ? result.preview : shown;
      const brought = readInTime(client.fetchQuery({ ...originsOf(closed), staleTime: 0 }));
      const known = brought.catch(() => origins);
      const wasClosed = result.preview.deliveries === 0;
      const paid = wasClosed ? await paidOutSince(openAt) : null;
      // Here and not in the sheet, which may be gone.
      void tellOf(shown, result, paid).then(async () => enter(await known));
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
    /** What the courier brings of other tills. */
    origins,
    enterCash: () => void enter(origins),
    note,
    setNote,
    close,
    isClosing,
    /** Whoever has seen how the account stands needs no reminder of it. */
    leave() {
      if (isClosing) return;
      if (read) forgetAccount(courierId);
      onClose();
    },
    failure: writes.failure,
    /** What was sent, when it turns out to be done although its answer was lost. */
    closedUnheard,
    /** What the courier was paid then, as far as the till's movements tell. */
    paidOut: pay.isError ? null : pay.data,
  };
}

const NOTHING_SENT = { shown: null, openAt: 0 };

const NOTHING_OPEN: CourierSettlementPreview = {
  deliveries: 0,
  cashCollected: 0,
  payoutOwed: 0,
  netAmount: 0,
};

function useTillOfNow() {
  const { data, isError, isFetching, isFetchedAfterMount, refetch } = useQuery({
    ...activeSessionQuery(useCurrentBranchId()),
    ...untilRead,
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

async function tellOf(
  shown: CourierSettlementPreview,
  result: CourierSettlementResult,
  paid: ServerAmount | null,
) {
  const notice = settlementNotice(shown, result, paid);
  if (notice) {
    await showDialog({ ...notice, confirmLabel: 'Entendido' });
    return;
  }
  addToast({
    title: 'Cuenta cerrada',
    description: `${result.preview.deliveries} entregas · ${netText(result.preview)}`,
    color: 'success',
  });
}

/*
 * Queries for such tills with the courier, the branch and the cash in the account, then draws one
 * danger callout for each result. While the query is pending or has failed without data the list
 * is empty, so nothing is drawn and the sheet goes on working.
 */
import { useQuery } from '@tanstack/react-query';
import { toSafeDecimal } from '@/core/money/money';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import type { CourierSettlementPreview } from '@/domain/orders/couriers/types';
import { useSessionOwners } from '@/domain/till/sessionOwnerLabel';
import { Callout } from '@/ui';
import { unfoundedCashQuery, unfoundedTexts } from './unfoundedCash';

type UnfoundedNotesProps = {
  courierId: string;
  courierName: string;
  account: CourierSettlementPreview;
};

/** Tills that were closed with cash of this courier which the account doesn't know of. */
export function UnfoundedNotes({ courierId, courierName, account }: UnfoundedNotesProps) {
  // Turned into a plain number because the query takes the cash as one of its inputs.
  const cash = toSafeDecimal(account.cashCollected).toNumber();
  const branchId = useCurrentBranchId();
  const { data = [] } = useQuery(unfoundedCashQuery({ courierId, courierName, cash, branchId }));
  const ownerOf = useSessionOwners(data.length > 0);
  return data.map((unfounded) => {
    const { id, userId, openedBy } = unfounded.till;
    // openedBy stands in where the till has no userId.
    const owner = ownerOf(userId ?? openedBy);
    return <Callout key={id} variant="danger" {...unfoundedTexts(unfounded, owner)} />;
  });
}

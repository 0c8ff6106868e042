/*
 * Offers the steps that bring a waiting sale into the books, and carries them out. wayOn picks at
 * most one step for a group, judging by its first sale and the reader's rights. Some steps change
 * the queue at once; others first open a picker, a PIN panel or a dialog, and go on from the
 * answer. The two picker states hold the group in question until chooseTender, chooseDish or a
 * leave call clears them. Most of the work that wayOn starts goes through one shared run, whose
 * state the caller sees as isAtWork.
 */
import { useState } from 'react';
import { errorToast } from '@/core/errors/errorToast';
import { mayBeDone } from '@/core/errors/failedWrite';
import { formatCLP } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { hasPermission, useCan } from '@/core/permissions/grants';
import {
  useCurrentBranchId,
  useCurrentUser,
  useCurrentUserStore,
} from '@/core/session/currentUserStore';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import type { Product } from '@/domain/catalog/products/types';
import { userFullName } from '@/domain/people/userNames';
import { usePinApproval } from '@/domain/sales/approvals/usePinApproval';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import {
  getOfflineSales,
  noteCashIn,
} from '@/domain/sales/offline-queue/decisions/offlineSalesList';
import {
  discardingOf,
  mayDecide,
  type Reader,
} from '@/domain/sales/offline-queue/decisions/saleRights';
import type { UnsentSales } from '@/domain/sales/offline-queue/decisions/useOfflineSales';
import {
  paidWith,
  soldAs,
  soldEverywhereAs,
  takenOver,
} from '@/domain/sales/offline-queue/decisions/waysOn';
import { served } from '@/domain/sales/offline-queue/decisions/waysOut';
import { soldAgain } from '@/domain/sales/offline-queue/fitting/soldAgain';
import type { PosPaymentMethod } from '@/domain/sales/payments/types';
import { repeatedCash } from '@/domain/till/repeatedCash';
import { useCreateCashMovement } from '@/domain/till/useCreateCashMovement';
import { showDialog } from '@/ui';
import type { SaleGroup } from './saleGroups';
import { takeOverQuestion } from './takeOverQuestion';

/** What somebody can do so that a sale reaches the books all the same. */
export type WayOn = { title: string; press: () => void };

const IN_NO_REPORT = 'Lo que se descarta no queda en Pedidos ni en los reportes.';

export function useWaysOn(
  { sales, refresh, change, approve, discard }: UnsentSales,
  reader: Reader,
) {
  const user = useCurrentUser();
  const branchId = useCurrentBranchId();
  const mayBookCash = useCan('POS_CASH_IN');
  // wayOn offers the cash entry only to a reader with a till, so the fallback is there just to let
  // the hook run on each render.
  const { mutateAsync: bookCash } = useCreateCashMovement(reader.tillId ?? '');
  const voiding = usePinApproval('POS_VOID_ORDER');
  const approvals = {
    price: usePinApproval('POS_OVERRIDE_PRICE'),
    discount: usePinApproval('POS_APPLY_LARGE_DISCOUNT'),
    void: { ...voiding, panel: { ...voiding.panel, subtitle: IN_NO_REPORT } },
  };
  // Set while its picker is open, null while it is closed; the same goes for the dish below.
  const [withoutTender, setWithoutTender] = useState<SaleGroup | null>(null);
  const [withoutDish, setWithoutDish] = useState<SaleGroup | null>(null);
  const { run, isRunning } = useOneAtATime();

  /** All that wait for the same till: nobody asks a colleague for its money twice. */
  async function takeOver({ owner, tillId: fromId }: OfflineSale, tillId: string) {
    // Searches the whole list, not only the pressed group, since groups are also split by error
    // text. The dialog then names the full sum for that owner and till.
    const taken = sales.filter(
      (one) =>
        one.obstacle === 'other till' && one.owner?.id === owner?.id && one.tillId === fromId,
    );
    const isSure = await showDialog(takeOverQuestion(taken));
    if (isSure && user) {
      await change(taken, takenOver({ id: user.id, name: userFullName(user) }, tillId));
    }
  }

  function askApproval(group: SaleGroup) {
    // Anything but a price goes to the discount approval, so callers should pass only groups that
    // wait for one of the two.
    const approval = group[0].obstacle === 'price' ? approvals.price : approvals.discount;
    // One token for each sale, keyed by its offline id. With three sales the first two approvals
    // only fill the map, and the third sends the group. If one is never approved, none of them
    // goes out.
    const tokens = new Map<string, string>();
    approval.ask(
      ...group.map(({ key: offlineId, total, toApprove: subject }) => ({
        context: { offlineId, total },
        subject,
        onApproved(token: string) {
          tokens.set(offlineId, token);
          if (tokens.size === group.length) void approve(group, tokens);
        },
      })),
    );
  }

  /** As with an order that the service has, a manager's PIN stands in for the right. */
  async function askToDiscard({ key }: OfflineSale, goOn: () => void) {
    // Its ticket may have come out since the list was read.
    await refresh().catch(() => undefined);
    // Read again from the list itself: the sales of this render date from before the refresh. A
    // sale that has gone meanwhile ends here quietly. If the refresh fails, the list as it stands
    // decides.
    const sale = getOfflineSales().find((one) => one.key === key);
    const discarding = sale && discardingOf(sale);
    if (!discarding || discarding === 'by nobody') return;
    // Taken from the store at this moment, because the values of the render may be outdated after
    // the wait. The right must hold in the branch of the sale, which needn't be the active one.
    const { permissions, activeBranchId } = useCurrentUserStore.getState();
    const mayVoid = hasPermission(permissions, 'POS_VOID_ORDER', sale.branchId ?? activeBranchId);
    if (discarding === 'by whoever decides' || mayVoid) return goOn();
    const { total, unpaid } = sale;
    approvals.void.ask({
      context: { offlineId: key, total },
      subject:
        unpaid === undefined ? `Venta de ${formatCLP(total)}` : `Pedido de ${formatCLP(unpaid)}`,
      onApproved: goOn,
    });
  }

  // Books the cash of a sale as a movement of the till and then drops the sale. The order matters:
  // the attempt is noted first, and the sale is discarded only once the booking has succeeded, so
  // after a failed booking it is still there to try again.
  async function keepInTill(sale: OfflineSale, tillId: string) {
    // Whoever books a colleague's cash has to have it in their own drawer.
    const isHere = sale.owner?.id === reader.id || sale.tillId === reader.tillId;
    if (!isHere && !(await showDialog(takeOverQuestion([sale])))) return;
    const dto = repeatedCash(sale);
    let wasSent = false;
    try {
      const earlierTillIds = await noteCashIn(sale, tillId);
      if (!earlierTillIds) return;
      wasSent = earlierTillIds.length > 0;
      // Every try carries the same key and the tills of earlier tries, so that a repeat can be
      // told from a second entry.
      await bookCash({ dto, attempt: sale.key, earlierTillIds });
      await discard(sale);
      addToast({
        title: `${formatCLP(dto.amount)} anotados como entrada de caja`,
        color: 'success',
      });
    } catch (error) {
      const isUnseen = wasSent && mayBeDone(error);
      addToast(errorToast(error, isUnseen ? 'No pudimos ver si ya está anotado' : 'No se anotó'));
    }
  }

  /** One choice for sales that wait for the same. */
  function wayOn(group: SaleGroup): WayOn | null {
    // The first sale can speak for all: groupSales joins only sales with the same obstacle, the
    // same branch and the same answer from mayDecide.
    const [sale] = group;
    const { tillId, isSupervisor, takesMoney } = reader;
    // A sale that names no branch counts as one of this branch.
    const isHere = sale.branchId === undefined || sale.branchId === branchId;
    if (!isHere) return null;
    // Stands before mayDecide because taking over has conditions of its own: a supervisor who
    // takes money and has a till other than that of the sale.
    if (sale.obstacle === 'other till') {
      const mayTakeOver = isSupervisor && takesMoney && tillId && tillId !== sale.tillId;
      if (!mayTakeOver) return null;
      return { title: 'Pasar a mi caja', press: () => void run(() => takeOver(sale, tillId)) };
    }
    if (!mayDecide(sale, reader)) return null;
    const cash = repeatedCash(sale).amount;
    switch (sale.obstacle) {
      case 'tender':
        return { title: 'Elegir otro medio', press: () => setWithoutTender(group) };
      case 'dish':
        return { title: 'Anotar como otro producto', press: () => setWithoutDish(group) };
      case 'price':
      case 'discount':
        return { title: 'Autorizar', press: () => askApproval(group) };
      case 'closed order':
        return {
          title: 'Registrar en otra orden',
          press: () => void run(() => change(group, soldAgain)),
        };
      case 'paid order':
        // Without cash there is nothing to leave in the drawer. Handling a single sale is enough
        // here, since groupSales never joins sales with this obstacle.
        if (!mayBookCash || !tillId || cash === 0) return null;
        return {
          title: `Dejar ${formatCLP(cash)} en caja`,
          press: () => void run(() => keepInTill(sale, tillId)),
        };
      default:
        return null;
    }
  }

  return {
    wayOn,
    isAtWork: isRunning,
    approval: Object.values(approvals).find(({ isAsking }) => isAsking)?.panel,
    withoutTender,
    leaveTender: () => setWithoutTender(null),
    chooseTender(group: SaleGroup, { id, name }: PosPaymentMethod, offeredIds: string[]) {
      setWithoutTender(null);
      void run(() => change(group, paidWith(id, name, offeredIds)));
    },
    askApproval,
    askToDiscard,
    withoutDish,
    bookAsOther: (group: SaleGroup) => setWithoutDish(group),
    leaveDish: () => setWithoutDish(null),
    /** `place` is that of the line in the first sale. */
    chooseDish(group: SaleGroup, place: number, product: Product) {
      setWithoutDish(null);
      const sold = group[0].lines[place]?.productId ?? '';
      // The dish may be the first line in one sale and the third in another, so a group goes by
      // product. A single sale goes by place, which touches just that line.
      const asOther = group.length > 1 ? soldEverywhereAs(sold, product) : soldAs(place, product);
      // Nobody has paid for it, but it was eaten.
      const isUnpaid = group[0].unpaid !== undefined;
      void run(() => change(group, isUnpaid ? served(asOther) : asOther));
    },
  };
}

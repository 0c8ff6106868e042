/*
 * Holds a sale back once the business day it was wanted on is over. The branch's settings give the
 * hour that day starts, and the sale's moment and the present are turned into business dates by
 * it. Returning lets the sale go on, while a SaleWaits with 'day' leaves it to people.
 */
import { businessDateAt } from '@/core/dates/calendarDate';
import { formatShortDateTime } from '@/core/dates/dates';
import { serviceNow } from '@/core/dates/serviceClock';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { dayStartHour } from '@/domain/branches/dayStartHour';
import type { BranchReader } from '../branchRules';
import type { QueuedSale } from '../queuedSale';
import { SaleWaits } from '../SaleWaits';
import type { SendRequest } from '../serverRecords';
import { isPlaced } from './isPlaced';
import { wantedAt } from './unpaidOrder';

/** Its guests are gone, and the kitchen would cook for nobody. */
export async function refuseOtherDay(
  request: SendRequest,
  sale: QueuedSale,
  branches: BranchReader,
) {
  const branchId = sale.branchId ?? useCurrentUserStore.getState().activeBranchId ?? '';
  const startHour = dayStartHour(await branches.settings(request, branchId));
  const since = wantedAt(sale);
  if (businessDateAt(since, startHour) === businessDateAt(serviceNow(), startHour)) return;
  // Asked only once the dates differ, so a sale of the same day costs no lookup.
  if (sale.order && (await isPlaced(request, sale.order))) return;
  const whatIsKnown = sale.seat?.sentLineIds
    ? 'puede estar ya en su cuenta'
    : 'no llegó a salir de este equipo';
  throw new SaleWaits(`Es del ${formatShortDateTime(since)} y ${whatIsKnown}`, 'day');
}

import { queryClient } from '@/core/cache/queryClient';
import { businessDateAt } from '@/core/dates/calendarDate';
import { formatShortDateTime } from '@/core/dates/dates';
import { serviceNow } from '@/core/dates/serviceClock';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { knownBranchSettings } from '@/domain/branches/branchQueries';
import { knownBranchZone } from '@/domain/branches/branchZone';
import { dayStartHour } from '@/domain/branches/dayStartHour';
import type { BranchSettings } from '@/domain/branches/types';
import type { SendRequest } from '../../requests/serverRecords';
import type { QueuedSale } from '../storage/queuedSale';
import type { BranchReader } from './branchRules';
import { isPlaced } from './isPlaced';
import { SaleWaits } from './SaleWaits';
import { isLeftToPeople, wantedAt } from './unpaidOrder';
import { LONGEST_STAY_MS } from './whereItGoes';

const branchOf = ({ branchId }: QueuedSale) =>
  branchId ?? useCurrentUserStore.getState().activeBranchId ?? '';

/** Where a party goes on into the next day, its guests still wait for what they ordered just before. */
const SURELY_WAITS_MS = 3_600_000;

function isOfOtherDay(sale: QueuedSale, settings: BranchSettings | undefined) {
  const now = serviceNow();
  if (now - wantedAt(sale) < SURELY_WAITS_MS) return false;
  const zone = knownBranchZone(branchOf(sale));
  const dayOf = (instant: number) => businessDateAt(instant, dayStartHour(settings), zone);
  return dayOf(wantedAt(sale)) !== dayOf(now);
}

/** Since its guests ordered, somebody may have sent it on. */
const otherDayText = ({ createdAt, seat }: QueuedSale) => {
  const whatIsKnown = seat?.sentLineIds
    ? 'puede estar ya en su cuenta'
    : 'no llegó a salir de este equipo';
  return `Es del ${formatShortDateTime(createdAt)} y ${whatIsKnown}`;
};

/** Its guests are gone, and the kitchen would cook for nobody. */
export async function refuseOtherDay(
  request: SendRequest,
  sale: QueuedSale,
  branches: BranchReader,
) {
  if (!isOfOtherDay(sale, await branches.settings(request, branchOf(sale)))) return;
  if (await isPlaced(request, sale)) return;
  throw new SaleWaits(otherDayText(sale), 'day');
}

/**
 * An order that was left to people counts as one of another day once nobody waits for it any more: others sit at its
 * table by now.
 */
export function asOfOtherDay(sale: QueuedSale): QueuedSale {
  if (sale.obstacle === 'day' || !isLeftToPeople(sale)) return sale;
  const isOver =
    serviceNow() - wantedAt(sale) > LONGEST_STAY_MS ||
    isOfOtherDay(sale, knownBranchSettings(queryClient, branchOf(sale)));
  return isOver ? { ...sale, error: otherDayText(sale), obstacle: 'day' } : sale;
}

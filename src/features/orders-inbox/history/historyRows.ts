import type { PosSession } from '@/domain/open-till/types';
import type { PosOrder } from '@/domain/orders/types';
import { type Clock, dayLabel, sessionTimingLabel } from './historyLabels';

export type HistoryHeader = {
  dateLabel: string;
  /** Whose till it was, and when it was open: only of the latest tills. */
  ownerLabel?: string;
  timingLabel?: string;
  /** The till is still open. */
  open: boolean;
};

export type HistoryRow =
  | ({ kind: 'header'; id: string } & HistoryHeader)
  | { kind: 'order'; id: string; order: PosOrder; firstOfGroup: boolean };

/**
 * The orders as they came, with a header wherever the day or the till changes. A till may therefore
 * have several headers on one day.
 */
export function buildHistoryRows(
  orders: readonly PosOrder[],
  tills: readonly PosSession[],
  clock: Clock,
  ownerLabelOf: (ownerId: string | null) => string,
): HistoryRow[] {
  const tillsById = new Map(tills.map((till) => [till.id, till]));
  const rows: HistoryRow[] = [];
  let lastGroup: string | null = null;
  for (const order of orders) {
    const tillId = order.responsibleSessionId || order.sessionId;
    const dateLabel = dayLabel(order.createdAt, clock);
    const group = `${dateLabel} ${tillId || 'sin-caja'}`;
    const firstOfGroup = group !== lastGroup;
    if (firstOfGroup) {
      const till = tillsById.get(tillId);
      rows.push({
        kind: 'header',
        id: `h:${group}:${order.id}`,
        dateLabel,
        ownerLabel: till && ownerLabelOf(till.userId || till.openedBy),
        timingLabel: till && sessionTimingLabel(till, clock),
        open: till?.status === 'OPEN',
      });
    }
    rows.push({ kind: 'order', id: order.id, order, firstOfGroup });
    lastGroup = group;
  }
  return rows;
}

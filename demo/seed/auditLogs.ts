/*
 * Fills the restaurant's audit log with the same few events, repeated for each day and dated
 * backwards from the service's clock. The number of days sets how many records there are; the
 * position in the list decides a record's id, its time and whether it has a user name.
 */
import { idOf } from '../engine/ids';
import type { Service } from '../engine/service';
import type { AuditLog } from '../records/auditLogs';
import { put } from '../state';
import { BRANCHES, RESTAURANT } from './businesses';
import { productId } from './catalog';

const HOUR_MS = 60 * 60_000;

type Event = Pick<AuditLog, 'action' | 'entity' | 'entityId' | 'severity' | 'metadata'>;

/** What happens every day. */
const EVENTS: Event[] = [
  {
    action: 'PRODUCT_PRICE_UPDATE',
    entity: 'product',
    entityId: productId('Barros Luco'),
    severity: 'info',
    metadata: { before: '5900.00', after: '6200.00' },
  },
  {
    action: 'USER_LOGIN',
    entity: 'user',
    entityId: idOf('user login'),
    severity: 'info',
    metadata: null,
  },
  {
    action: 'POS_ORDER_VOID',
    entity: 'pos_order',
    entityId: idOf('voided order'),
    severity: 'warn',
    metadata: { reason: 'El cliente se fue' },
  },
  {
    action: 'BRANCH_SETTINGS_UPDATE',
    entity: 'branch_settings',
    entityId: BRANCHES.center,
    severity: 'info',
    metadata: { body: { tipsSuggestedPercents: [10, 15] } },
  },
];
/** The `days` before, as a log looks that nobody has ever emptied. */
export function addAuditLogs({ state, clock }: Service, days = 8): void {
  // Four events a day over 8 days make 32 records, oldest first.
  const events = Array.from({ length: days }, () => EVENTS).flat();
  events.forEach((event, index) => {
    // Six hours apart, four events fill one day: the first of 32 lies 192 hours back, the last 6.
    // Another entry in EVENTS would stretch each day to 30 hours.
    const hoursAgo = (events.length - index) * 6;
    put(state.auditLogs, {
      ...event,
      id: idOf(`audit log ${index}`),
      tenantId: RESTAURANT,
      userName: index % 3 ? 'Camila Rojas' : null,
      userEmail: 'duena@boldo.test',
      createdAt: new Date(Date.parse(clock.iso()) - hoursAgo * HOUR_MS).toISOString(),
      ipAddress: '190.20.114.8',
      requestId: idOf(`request ${index}`),
    });
  });
}

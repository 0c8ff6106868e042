/*
 * Passes the permission to attend tables on to the realtime hook for as long as it is mounted.
 */
import { useCan } from '@/core/permissions/grants';
import { useTableServiceCallsRealtime } from '@/domain/room/service-calls/useTableServiceCallsRealtime';

/** Draws nothing. */
export function TableServiceCallsRealtimeMount() {
  useTableServiceCallsRealtime(useCan('TABLE_SERVICE_ATTEND'));
  return null;
}

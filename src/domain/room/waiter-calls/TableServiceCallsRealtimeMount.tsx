/*
 * Lets a screen tree run useTableServiceCallsRealtime by mounting a component, passing on whether
 * the user has TABLE_SERVICE_ATTEND.
 */
import { useCan } from '@/core/permissions/grants';
import { useTableServiceCallsRealtime } from './useTableServiceCallsRealtime';

/** Draws nothing. */
export function TableServiceCallsRealtimeMount() {
  useTableServiceCallsRealtime(useCan('TABLE_SERVICE_ATTEND'));
  return null;
}

/*
 * Keeps the realtime hook running for as long as it is mounted.
 */
import { usePosRealtime } from './usePosRealtime';

/** Draws nothing. */
export function PosRealtimeMount() {
  usePosRealtime();
  return null;
}

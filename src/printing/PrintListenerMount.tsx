/*
 * Keeps both printing hooks running for as long as it is mounted.
 */
import { usePushWake } from './push/usePushWake';
import { usePrintListener } from './station/usePrintListener';

/** Draws nothing. */
export function PrintListenerMount() {
  usePrintListener();
  usePushWake();
  return null;
}

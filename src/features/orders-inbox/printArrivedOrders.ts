import { useThermalPrinters } from '@/printing/paired-printers/thermalPrinters';
import { drainNow } from '@/printing/station/drainRunner';
import { toDrainTargets } from '@/printing/station/drainTargets';

/**
 * Prints what the server has just queued for the printers of this device, while nobody waits for it.
 * Answers whether there are any.
 */
export function printArrivedOrders(): boolean {
  const targets = toDrainTargets(useThermalPrinters.getState().printers);
  void drainNow(targets);
  return targets.length > 0;
}

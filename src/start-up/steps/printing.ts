/*
 * Prepares printers, kitchen tickets and background printing on import, in that order.
 */
import { prepareKitchenTickets } from '@/printing/kitchen-tickets/prepareKitchenTickets';
import { preparePrinters } from '@/printing/preparePrinters';
import { hydrateImmersive } from '@/shell/immersiveMode';
import { prepareBackgroundPrinting } from '../background-printing/prepareBackgroundPrinting';

preparePrinters();
prepareKitchenTickets();
prepareBackgroundPrinting();
// Nobody waits for this, so start-up goes on meanwhile.
void hydrateImmersive();

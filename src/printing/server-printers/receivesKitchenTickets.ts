import type { BackendPrinter } from './BackendPrinter';
import { describePrinterRole } from './describePrinterRole';

/** Whether kitchen tickets come out of a registered printer. Without categories, every station counts as used. */
export const receivesKitchenTickets = (
  printer: BackendPrinter,
  defaultKitchenPrinterId: string | null | undefined,
  categories?: readonly { printStation?: string | null }[],
): boolean =>
  describePrinterRole(
    printer,
    { defaultKitchenPrinterId },
    categories?.map(({ printStation }) => printStation),
  ).tone === 'active';

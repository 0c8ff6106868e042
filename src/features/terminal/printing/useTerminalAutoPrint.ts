import { useEffect, useRef } from 'react';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import type { BranchSettings } from '@/domain/branches/types';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { KitchenTicketOptions } from '@/printing/documents/formatKitchenTicket';
import { printKitchenRound } from '@/printing/orders/printKitchenRound';
import { shouldPrintComandaOnCreate } from '@/printing/orders/shouldPrintComandaOnCreate';
import type { KitchenPrinting } from '@/printing/orders/usePrintKitchen';
import { useReceiptMeta } from '@/printing/orders/useReceiptMeta';
import { kitchenPrinter, useThermalPrinters } from '@/printing/paired-printers/thermalPrinters';
import { printRoundOnce } from '@/printing/print-jobs/printRoundOnce';
import { shouldAutoprintForChannel } from '@/printing/shouldAutoprintForChannel';
import { stationModeSnapshot } from '@/printing/station/stationMode';
import { printOfflineSale } from './printOfflineSale';
import { printSale } from './printSale';
import { isRoundQueued, shouldPrintRoundDeltaLocally } from './shouldPrintRoundDeltaLocally';

/** What the terminal prints without being asked. Nobody waits for it, and it reports its failures itself. */
export function useTerminalAutoPrint(kitchen: KitchenPrinting) {
  const { data: settings } = useBranchSettings(useCurrentBranchId());
  const receiptMeta = useReceiptMeta();
  const rendered = { settings, receiptMeta, kitchen };
  // A charge takes its time, and the settings may arrive meanwhile.
  const latest = useRef(rendered);
  useEffect(() => {
    latest.current = rendered;
  });

  return {
    printOnSale(orderId: string, sold: PrintedOrder) {
      const { settings, receiptMeta } = latest.current;
      void printSale(orderId, settings, receiptMeta(), sold);
    },

    printOnOfflineSale(order: PrintedOrder, tableLabel?: string | null) {
      const { settings, receiptMeta } = latest.current;
      void printOfflineSale({ order, tableLabel }, settings, receiptMeta());
    },

    printOnOfflineTab(order: PrintedOrder, tableLabel?: string | null) {
      const { settings, kitchen } = latest.current;
      if (shouldPrintComandaOnCreate('cuenta', settings))
        void kitchen.printUnsent(order, tableLabel);
    },

    /** `added` is what was saved, which may have joined an order that was open at the table. */
    printOnOpenTab(orderId: string, tableLabel?: string | null, added?: PrintedOrder) {
      const { settings, kitchen } = latest.current;
      if (!shouldPrintComandaOnCreate('cuenta', settings)) return;
      void kitchen.print(orderId, tableLabel, { silent: true, added });
    },

    printRoundDelta(round: PrintedOrder, tableLabel?: string | null, roundLabel?: string | null) {
      const { settings, kitchen } = latest.current;
      const hasKitchenPrinter = kitchenPrinter(useThermalPrinters.getState()) !== null;
      const isWanted = shouldPrintRoundDeltaLocally({
        hasKitchenPrinter,
        stationEnabled: stationModeSnapshot().enabled,
        channel: round.channel,
        settings,
      });
      if (isWanted) {
        const fontSize = settings?.kitchenTicketFontSize;
        return void printRound(round, { tableLabel, roundLabel, fontSize }, settings);
      }
      if (hasKitchenPrinter || isRoundQueued(settings)) return;
      if (shouldAutoprintForChannel(settings, round.channel)) {
        void kitchen.print(round.id, tableLabel, { silent: true, added: round });
      }
    },
  };
}

function printRound(
  round: PrintedOrder,
  options: KitchenTicketOptions,
  settings: BranchSettings | undefined,
) {
  const print = () => printKitchenRound(round, options);
  const printerId = settings?.defaultKitchenPrinterId;
  if (!printerId) return print();
  return printRoundOnce({ round, printerId, print });
}

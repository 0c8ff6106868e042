/*
 * Joins the two readers of the terminal, the keyboard-like scanner and the camera, to the one
 * `scan` of the hook. A code that matches several products comes back as `matches` and mounts the
 * choice. A code that something else takes over resolves to true, and for the keyboard-like
 * scanner that closes the camera here. The open flags belong to the caller.
 */
import type { PosOrder } from '@/domain/orders/types';
import { ScanCameraSheet } from '@/ui';
import { FindOrderSheet } from '../find-order/FindOrderSheet';
import { ShiftSummarySheet } from '../shift-summary/ShiftSummarySheet';
import { ScanMatchSheet } from './ScanMatchSheet';
import type { TerminalScan } from './useTerminalScan';
import { WedgeScanner } from './WedgeScanner';

type TerminalScanSheetsProps = {
  scan: TerminalScan;
  cartOpen: boolean;
  scanOpen: boolean;
  setScanOpen: (isOpen: boolean) => void;
  findOpen: boolean;
  setFindOpen: (isOpen: boolean) => void;
  summaryOpen: boolean;
  setSummaryOpen: (isOpen: boolean) => void;
  onFoundOrder: (order: PosOrder) => void;
};

/** Everything that reads a code at the terminal, and what comes of it. */
export function TerminalScanSheets({
  scan: { scan, matches, pickMatch, clearMatches },
  cartOpen,
  scanOpen,
  setScanOpen,
  findOpen,
  setFindOpen,
  summaryOpen,
  setSummaryOpen,
  onFoundOrder,
}: TerminalScanSheetsProps) {
  // Shared by both readers. An open camera hides the cart, so `scan` then has to name in a toast
  // what it adds.
  const read = (code: string) => scan(code, { hidesCart: scanOpen });
  return (
    <>
      <WedgeScanner
        openSheets={Number(cartOpen) + Number(scanOpen)}
        onScan={(code) => void read(code).then((isTakenOver) => isTakenOver && setScanOpen(false))}
      />
      <ScanCameraSheet visible={scanOpen} onClose={() => setScanOpen(false)} onScan={read} />
      {matches ? <ScanMatchSheet {...matches} onPick={pickMatch} onClose={clearMatches} /> : null}
      {findOpen ? <FindOrderSheet onAct={onFoundOrder} onClose={() => setFindOpen(false)} /> : null}
      {summaryOpen ? <ShiftSummarySheet onClose={() => setSummaryOpen(false)} /> : null}
    </>
  );
}

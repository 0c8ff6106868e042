import type { ComponentType } from 'react';

type SheetHostProps = { open: boolean; onClose: () => void };

type PrintHealth = {
  /** A hook: how many tickets of the active branch did not come out. */
  useUnprintedCount: () => number;
  /** A hook: whether the active branch or this device has a printer. Undefined while nobody here can tell. */
  useHasPrinters: (isAsked: boolean) => boolean | undefined;
  /** A hook: whether the kitchen has the tickets of the till on paper, whatever its screens show. */
  useHasTicketsOnPaper: () => boolean;
  /** Shows them, with what can be done about each. */
  SheetHost: ComponentType<SheetHostProps>;
};

let printHealth: PrintHealth = {
  useUnprintedCount: () => 0,
  useHasPrinters: () => undefined,
  useHasTicketsOnPaper: () => false,
  SheetHost: () => null,
};

/** Printing builds on this layer, so it says at start-up how to learn of its troubles. */
export function setPrintHealth(next: PrintHealth) {
  printHealth = next;
}

export const useUnprintedCount = () => printHealth.useUnprintedCount();

export const useHasPrinters = (isAsked: boolean) => printHealth.useHasPrinters(isAsked);

export const useHasTicketsOnPaper = () => printHealth.useHasTicketsOnPaper();

export const PrintHealthSheetHost = (props: SheetHostProps) => <printHealth.SheetHost {...props} />;

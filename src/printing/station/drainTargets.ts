import type { ThermalPrinter } from '../transport/ThermalPrinter';

export type DrainTarget = {
  /** The registered printer whose jobs are printed. */
  printerId: string;
  printer: ThermalPrinter;
};

/** One paired printer for each registered one: the first, or every job would have two places to go. */
export function toDrainTargets(printers: readonly ThermalPrinter[]): DrainTarget[] {
  const targets = new Map<string, DrainTarget>();
  for (const printer of printers) {
    const { printerId } = printer;
    if (printerId && !targets.has(printerId)) targets.set(printerId, { printerId, printer });
  }
  return [...targets.values()];
}

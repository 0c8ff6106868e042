import { TEAR_DELAY_MS } from '@/core/config/constants';
import type { ThermalPrinter } from './transport/ThermalPrinter';

export type PrintStep = {
  print: () => Promise<unknown>;
  /** Null when the ticket goes to no printer of this device. */
  printerId: string | null;
  hasAutoCutter: boolean;
};

export const stepOn = (printer: ThermalPrinter | null, print: PrintStep['print']): PrintStep => ({
  print,
  printerId: printer?.deviceId ?? null,
  hasAutoCutter: printer?.hasAutoCutter ?? false,
});

type Options = { sleep: (milliseconds: number) => Promise<unknown>; tearDelayMs?: number | null };

/** One ticket after the other, with time to tear off each where the printer doesn't cut. */
export async function printSequence(
  steps: readonly PrintStep[],
  { sleep, tearDelayMs }: Options,
): Promise<void> {
  const pause = tearDelayMs ?? TEAR_DELAY_MS;
  for (const [index, { print, printerId, hasAutoCutter }] of steps.entries()) {
    await print();
    const isSamePaper = printerId !== null && steps[index + 1]?.printerId === printerId;
    if (isSamePaper && !hasAutoCutter && pause > 0) await sleep(pause);
  }
}

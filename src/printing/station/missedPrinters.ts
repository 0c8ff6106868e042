import type { ThermalPrinter } from '../transport/ThermalPrinter';

type Reach = (printer: ThermalPrinter) => Promise<unknown>;

/** By their device ids. */
const missed = new Set<string>();

/**
 * Printers that weren't reached last time. Nothing is claimed for them before they are back: it would fail paper by
 * paper, and another station may reach one, or whoever has sent it.
 */
export const missedPrinters = {
  has: ({ deviceId }: ThermalPrinter) => missed.has(deviceId),
  note: ({ deviceId }: ThermalPrinter) => missed.add(deviceId),

  /** For one drain, which asks each of them once. */
  findAgain(reach: Reach) {
    const answers = new Map<string, Promise<boolean>>();
    return async (printer: ThermalPrinter): Promise<boolean> => {
      const { deviceId } = printer;
      if (!missed.has(deviceId)) return true;
      const answer = answers.get(deviceId) ?? isBack(printer, reach);
      answers.set(deviceId, answer);
      return answer;
    };
  },
};

async function isBack(printer: ThermalPrinter, reach: Reach): Promise<boolean> {
  try {
    await reach(printer);
  } catch {
    return false;
  }
  missed.delete(printer.deviceId);
  return true;
}

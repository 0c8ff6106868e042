/*
 * Plays the kitchen's printer inside the app, and the person who looks after it. pairPrinter()
 * sends what the app prints to the papers beside the device, and has to run before waitForPapers()
 * can see anything come out. The latter looks at the open tickets once a second, has failed ones
 * settled or retried, and answers what is still open when its time is up.
 */
import { printerId } from '#demo/seed/printers';
import { paperText } from '#tests/paper/paperText';
import { useJobActions } from '@/features/printers/health/useJobActions';
import { usePrintHealth } from '@/features/printers/health/usePrintHealth';
import { prepareKitchenTickets } from '@/printing/kitchen-tickets/prepareKitchenTickets';
import { problemOf } from '@/printing/kitchen-tickets/TicketRecord';
import { openTickets } from '@/printing/kitchen-tickets/ticketRecords';
import { useOwedTickets } from '@/printing/kitchen-tickets/useOwedTickets';
import { useThermalPrinters } from '@/printing/paired-printers/thermalPrinters';
import { drainNow } from '@/printing/station/drainRunner';
import { toDrainTargets } from '@/printing/station/drainTargets';
import { setThermalTransportFactory } from '@/printing/transport/transportRegistry';
import { openScreen } from './openScreen';
import { papersAt, putOut } from './papers';

const deviceId = 'cocina';
const PRINTER = {
  deviceId,
  name: 'Térmica',
  cols: 48,
  hasAutoCutter: true,
  printerId: printerId('Cocina'),
} as const;

const LOOK_EVERY_MS = 1000;
/** An order that may not have been accepted is given up by then. */
const PATIENCE_MS = 5 * 60_000;

const { DEVICE_FOLDER = '' } = process.env;

/** The kitchen's, in the app that prints there. */
export function pairPrinter() {
  useThermalPrinters.setState({ printers: [PRINTER], receiptId: deviceId, kitchenId: null });
  setThermalTransportFactory(async () => ({
    isConnected: () => true,
    connect: async () => undefined,
    async write({ cols }, bytes) {
      // The lines are joined because papersAt() splits the file at line ends: one write is one
      // paper.
      putOut(DEVICE_FOLDER, paperText(Uint8Array.from(bytes), cols).join(' '));
    },
    disconnect: async () => undefined,
  }));
  prepareKitchenTickets();
  // Nothing unmounts this screen, so the hook goes on working while the app runs.
  void openScreen(useOwedTickets);
}

/** Until nothing waits any more. Answers what never came out. */
export async function waitForPapers(): Promise<string[]> {
  const end = Date.now() + PATIENCE_MS;
  for (;;) {
    const open = await openTickets();
    // An empty answer means that nothing is open any more; after five minutes, each ticket still
    // open gives one line.
    if (open.length === 0 || Date.now() > end) {
      // As the next order does that is accepted here.
      await drainNow(toDrainTargets([PRINTER]));
      return open.map((ticket) => `a paper is ${ticket.state.is}: ${problemOf(ticket)}`);
    }
    if (open.some(({ state }) => state.is === 'failed')) await seeToUnprinted();
    await new Promise((later) => setTimeout(later, LOOK_EVERY_MS));
  }
}

const ignore = () => undefined;

/** Somebody opens "Sin imprimir", and looks at the printer before each answer. */
async function seeToUnprinted() {
  const screen = openScreen(() => ({
    jobs: usePrintHealth().jobs,
    actions: useJobActions({ onAck: ignore, onClose: ignore }),
  }));
  const { jobs, actions } = await screen.settled();
  for (const job of jobs) {
    // The papers are read again for each job, so one that came out meanwhile counts for the next.
    if (papersAt(DEVICE_FOLDER).length > 0) await actions.settle(job, true);
    else await actions.retry(job);
  }
}

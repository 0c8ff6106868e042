/*
 * Tries the print health sheet from its host component down, against a demo service that keeps its
 * own jobs, and then checks the texts that name and describe a job. Tests that render start their
 * own shift and store it in the shared variable, from which the helpers take the demo's state and
 * the wrapper. Trouble with the service is staged through switches on its paths. Results are read
 * from the screen and also from the stored jobs or tickets, so that a text alone does not pass for
 * work done.
 */
import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { addPrintJob } from '#demo/flows/printJobs';
import { RESTAURANT } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { setToastAdapter } from '@/core/notices/addToast';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { changeTicket, openTickets, oweTicket } from '@/printing/kitchen-tickets/ticketRecords';
import type { PrintJob } from '@/printing/print-jobs/PrintJob';
import { jobDetail, jobTitle } from './jobTexts';
import { PrintHealthSheetHost } from './PrintHealthSheetHost';

let shift: Awaited<ReturnType<typeof startTestShift>>;

// The cook's half of the first test relies on this, as it expects buttons to be absent for want of
// a grant.
setPermissionEnforcement(true);

afterEach(() => shift.end());

/**
 * Adds the job first and then overwrites it in the demo's state as failed. One attempt still
 * leaves a retry on offer, while the tests pass 3 for a job whose tries are used up.
 */
function addFailedJob(errorMessage: string, attempts = 1) {
  const job = addPrintJob(shift.demo, RESTAURANT, {
    printerId: printerId('Cocina'),
    orderId: null,
    type: 'COMANDA_COCINA',
    payloadJson: {},
  });
  Object.assign(shift.demo.state.printJobs.get(job.id) ?? {}, {
    status: 'FAILED',
    attempts,
    errorMessage,
  });
}

/**
 * The sheet is open throughout and onClose does nothing, so it stays on the screen whatever an
 * action does.
 */
const openSheet = () =>
  render(
    <PhoneFrame>
      <PrintHealthSheetHost open onClose={() => undefined} />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );

it('offers another try only while there are tries left, and to a cook none at all', async () => {
  shift = await startTestShift();
  addFailedJob('Sin papel', 3);
  openSheet();
  await screen.findByText(/^Se agotaron los reintentos/);
  expect(screen.getByRole('button', { name: 'Ya salió en papel' })).toBeOnTheScreen();
  expect(screen.queryByRole('button', { name: 'Reintentar en la cola' })).toBeNull();
  // The first tree and its shift must be gone before the cook's begin, or the queries below could
  // meet buttons of the earlier sheet.
  screen.unmount();
  await shift.end();

  shift = await startTestShift('cocina@boldo.test');
  addFailedJob('Sin papel');
  openSheet();
  await screen.findByText(/^Sin papel/);
  // Collects the labels of all buttons and keeps those with words from the retry, settle and
  // settings buttons. 'Listo' matches none of them, so the cook may still close the sheet.
  const names = screen.getAllByRole('button').map((button) => button.props.accessibilityLabel);
  expect(names.filter((name) => /papel|sin imprimir|cola|impresora/.test(name))).toEqual([]);
});

it('brings a ticket that only this device knows of, and settles it here, too', async () => {
  shift = await startTestShift();
  await oweTicket({ id: 'own', orderId: null });
  const state = { is: 'failed', problem: 'Sin papel', goesOnAs: { is: 'owed' } } as const;
  // The updater hands back a missing ticket as it is, so only an existing one turns into a failed
  // one.
  await changeTicket('own', (ticket) => ticket && { ...ticket, state });
  openSheet();
  fireEvent.press(await screen.findByRole('button', { name: 'Imprimir de nuevo' }));
  // The retry leaves the ticket open, now wanted 'anywhere', so it still has to be settled by hand
  // below.
  await waitFor(async () => expect(await openTickets()).toMatchObject([{ wanted: 'anywhere' }]));
  const isOut = { name: 'Ya salió en papel' };
  // The answers are disabled while the retry runs, and a press before its end would do nothing.
  await waitFor(() => expect(screen.getByRole('button', isOut)).toBeEnabled());
  fireEvent.press(screen.getByRole('button', isOut));
  fireEvent.press(await screen.findByRole('button', { name: 'Sí, salió en papel' }));
  await screen.findByText('No hay impresiones por revisar en esta lista.');
  // Settling must also empty the device's own records, not merely hide the card.
  expect(await openTickets()).toEqual([]);
});

it('takes what people say of a job, though the service stumbles after its work', async () => {
  shift = await startTestShift();
  const titles: string[] = [];
  setToastAdapter({ add: ({ title }) => String(titles.push(title)) });
  addFailedJob('Sin papel');
  addFailedJob('Lejos', 3);
  const jobs = [...shift.demo.state.printJobs.values()];
  // Here the service does the work and only its answer is lost to a 500. That is why the statuses
  // at the end have changed although both calls came back as errors.
  shift.demo.switches.add({ path: 'print-jobs/*/retry', lose: 'answer', answer: { status: 500 } });
  shift.demo.switches.add({
    path: 'print-jobs/*/resolve',
    lose: 'answer',
    answer: { status: 500 },
  });
  openSheet();
  fireEvent.press(await screen.findByRole('button', { name: 'Reintentar en la cola' }));
  await waitFor(() => expect(titles).toEqual(['Reintento en la cola']));
  // Waits until a single such button is left: the retried job has gone from the list, and this one
  // belongs to 'Lejos'.
  fireEvent.press(await screen.findByRole('button', { name: 'Ya salió en papel' }));
  fireEvent.press(await screen.findByRole('button', { name: 'Sí, salió en papel' }));
  await screen.findByText('No hay impresiones por revisar en esta lista.');
  // Still only the toast of the retry, so settling raised no error in spite of the 500.
  expect(titles).toHaveLength(1);
  expect(jobs.map(({ status }) => status)).toEqual(['PENDING', 'PRINTED']);
});

it('does not take an unread list for an empty one', async () => {
  shift = await startTestShift();
  // The status is 200, but the body holds an object with items, and the sheet has to treat that as
  // a failed reading.
  shift.demo.switches.add({
    path: 'print-jobs/needs-attention',
    answer: { status: 200, body: { items: [] } },
    times: 3,
  });
  openSheet();
  await screen.findByText(/^No se pudo consultar la cola/);
  // The delay keeps the new reading under way while the next check runs: the error must stay until
  // a list has really arrived.
  shift.demo.switches.add({ path: 'print-jobs/needs-attention', delayMs: 300 });
  fireEvent.press(screen.getByRole('button', { name: 'Actualizar' }));
  expect(screen.getByText(/^No se pudo consultar la cola/)).toBeOnTheScreen();
  await screen.findByText('No hay impresiones por revisar en esta lista.');
});

// Shows the order of choice: an order number comes before the order id, and so does a table label.
// An id is cut to its first six characters, and types without a name of their own become
// 'Comprobante'.
it.each([
  [{ type: 'COMANDA_COCINA', orderId: 'abcdef123' }, 'Comanda · #abcdef'],
  [
    { type: 'TICKET_CLIENTE', orderId: 'abcdef123', payloadJson: { orderNumber: 12 } },
    'Comprobante · #12',
  ],
  [{ type: 'PRE_CUENTA', orderId: null }, 'Pre-cuenta'],
  [{ type: 'REIMPRESION_COMANDA', orderId: null }, 'Comprobante'],
  [{ type: 'COMANDA_COCINA', orderId: 'abcdef123', tableLabel: '2' }, 'Comanda · Mesa 2'],
])('names the document of %j', (job, title) => {
  expect(jobTitle(job as PrintJob)).toBe(title);
});

it('says since when a job waits, if it can be read', () => {
  // Months count from zero, so 11 is December.
  const createdAt = new Date(2026, 11, 23, 9, 5).toISOString();
  expect(jobDetail({ errorMessage: null, createdAt })).toMatch(/^Sin imprimir · 09:05/);
  // A date that cannot be read leaves the place after the dot empty and must not throw.
  expect(jobDetail({ errorMessage: 'Sin papel', createdAt: '?' })).toBe('Sin papel · ');
});

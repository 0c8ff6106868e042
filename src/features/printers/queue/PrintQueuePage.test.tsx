/*
 * Checks that the queue page holds the newest fifty jobs and no older one. It writes 201 failed
 * jobs straight into the demo's state, each with a numbered error message, then renders the page
 * and looks for the two numbers on either side of the cut.
 */
import '#tests/rights/OnePage';
import { render, screen } from '@testing-library/react-native';
import { addPrintJob } from '#demo/flows/printJobs';
import { RESTAURANT } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { Frame } from '#tests/rights/OnePage';
import { startTestShift } from '#tests/startTestShift';
import { PrintQueuePage } from './PrintQueuePage';

it('shows the last fifty papers, however many came before', async () => {
  const shift = await startTestShift();
  const print = (errorMessage: string) => {
    const job = {
      printerId: printerId('Caja'),
      orderId: null,
      type: 'TEST',
      payloadJson: {},
    } as const;
    const { id } = addPrintJob(shift.demo, RESTAURANT, job);
    // The job is patched in place once added, since the message and status are not among what
    // addPrintJob is given.
    Object.assign(shift.demo.state.printJobs.get(id) ?? {}, { status: 'FAILED', errorMessage });
  };
  // Fifty out of 201 leaves 152 to 201: 152 is the oldest let in, 151 the newest left out.
  for (let count = 1; count <= 201; count++) print(`Sin papel ${count}.`);
  render(
    <Frame>
      <PrintQueuePage />
    </Frame>,
    { wrapper: shift.wrapper },
  );
  // The list of a test draws its first rows only.
  expect(await screen.findByText(/Sin papel 152\./)).toBeVisible();
  expect(screen.queryByText(/Sin papel 151\./)).toBeNull();
  await shift.end();
});

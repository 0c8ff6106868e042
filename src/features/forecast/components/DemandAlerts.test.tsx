/*
 * Presses OK on the first alert and expects exactly one button fewer, although reads of the list
 * are disturbed by then.
 */
import '#tests/rights/OnePage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Frame } from '#tests/rights/OnePage';
import { startTestShift } from '#tests/startTestShift';
import { DemandAlerts } from './DemandAlerts';

it('what somebody has seen to leaves the list before that is read again', async () => {
  const shift = await startTestShift();
  render(
    <Frame>
      <DemandAlerts />
    </Frame>,
    { wrapper: shift.wrapper },
  );
  const [first, ...others] = await screen.findAllByText('OK');
  // Set only after the buttons were found, as the first read of the list needs its answer.
  shift.demo.switches.add({ path: 'demand-forecast/alerts', lose: 'silence', times: 9 });
  fireEvent.press(first as NonNullable<typeof first>);
  await waitFor(() => expect(screen.getAllByText('OK')).toHaveLength(others.length));
  await shift.end();
});

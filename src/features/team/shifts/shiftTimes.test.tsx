/*
 * Renders an open and a past shift of the same branch and checks that both tell the time by that
 * branch's zone.
 */
import '@/core/device/writeBehindStorage';
import { render, screen } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { startTestShift } from '#tests/startTestShift';
import type { StaffShift } from '@/domain/people/shifts/staffShift';
import { OpenShiftRow } from './components/OpenShiftRow';
import { PastShiftRow } from './components/PastShiftRow';

it('tells when people came by the clocks of their branch, wherever whoever looks works now', async () => {
  const shift = await startTestShift();
  Object.assign(shift.demo.state.branches.get(BRANCHES.beach) ?? {}, {
    timeZone: 'Pacific/Easter',
  });
  // In July this zone is six hours behind UTC, so 04:30 on the 11th is 22:30 on the 10th. The date
  // has to change along with the hour.
  const worked: StaffShift = {
    id: 'evening',
    locationId: BRANCHES.beach,
    status: 'ACTIVE',
    clockedInAt: '2026-07-11T04:30:00.000Z',
    breaks: [],
  };
  const left = { ...worked, status: 'CLOSED', clockedOutAt: '2026-07-11T08:30:00.000Z' } as const;
  render(
    <>
      <OpenShiftRow shift={worked} />
      <PastShiftRow shift={left} />
    </>,
    { wrapper: shift.wrapper },
  );
  // The first search waits for the text to appear; the second reads what is on the screen by then.
  expect(await screen.findByText(/^Entró 22:30/)).toBeTruthy();
  expect(screen.getByText(/^10-07-2026, 22:30 · 4 h/)).toBeTruthy();
  await shift.end();
});

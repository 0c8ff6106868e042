/*
 * Checks that an expected amount of zero is told apart from one that isn't known.
 */
import { render, screen } from '@testing-library/react-native';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import type { PosSession } from '@/domain/open-till/types';
import { ClosedSessionSummary } from './ClosedSessionSummary';

// The header plays no part in the figures, so it is left out.
jest.mock('@/shell/header/SubAppHeader', () => ({ SubAppHeader: () => null }));

/**
 * A balanced till at zero, from which each case changes only expectedCash.
 */
const closed: PosSession = {
  id: 'till',
  locationId: 'center',
  userId: null,
  openedBy: 'cashier',
  status: 'CLOSED',
  openedAt: '2026-03-02T12:00:00.000Z',
  closedAt: '2026-03-02T22:00:00.000Z',
  openingFloat: 0,
  expectedCash: 0,
  countedCash: 0,
  difference: 0,
  closingNotes: null,
};

// Zero counts both as a number and as text, while an empty text and null hide the row.
it.each([
  [0, true],
  ['0.00', true],
  // Counted blind, or by a service that doesn't tell.
  ['', false],
  [null, false],
])('a till that should hold %p says so: %p', async (expectedCash, isShown) => {
  const shift = await startTestShift();
  render(
    <PhoneFrame>
      <ClosedSessionSummary session={{ ...closed, expectedCash }} onDismiss={() => {}} />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );
  // The label is enough: the row is drawn with its amount or not at all.
  expect(screen.queryByText('Efectivo esperado') !== null).toBe(isShown);
  await shift.end();
});

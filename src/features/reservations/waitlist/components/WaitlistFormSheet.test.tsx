/*
 * Checks that a failed addition is still reported after its sheet is gone. The page state sits in
 * a parent that stays mounted while a rerender takes the sheet away in the middle of the request.
 * The demo server answers with an error, and the toasts are collected by title.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { setToastAdapter } from '@/core/notices/addToast';
import { useWaitlistPageState } from '../useWaitlistPageState';
import { WaitlistFormSheet } from './WaitlistFormSheet';

jest.mock('expo-router', () => ({ useIsFocused: () => true }));
jest.spyOn(console, 'error').mockImplementation();

/**
 * The hook has to run here and not inside the sheet, so that the form and the running write
 * survive the closing, as they do on the page.
 */
function Sheet({ isOpen }: { isOpen: boolean }) {
  const page = useWaitlistPageState(BRANCHES.center);
  return isOpen ? <WaitlistFormSheet page={page} onClose={() => undefined} /> : null;
}

const draw = (isOpen: boolean) => (
  <PhoneFrame>
    <Sheet isOpen={isOpen} />
  </PhoneFrame>
);

it('names the guests who may not be in the queue once their sheet is closed', async () => {
  const shift = await startTestShift();
  const titles: string[] = [];
  // push returns the new length, so each toast gets its own string.
  setToastAdapter({ add: ({ title }) => String(titles.push(title)) });
  // The delay keeps the request under way while the sheet is closed below. The answer is good for
  // nine requests, so a repeated attempt meets the same 503.
  shift.demo.switches.add({
    ...{ method: 'POST', path: 'reservations/waitlist' },
    ...{ times: 9, delayMs: 100, answer: { status: 503 } },
  });
  render(draw(true), { wrapper: shift.wrapper });
  fireEvent.changeText(screen.getByLabelText('Nombre'), 'Benjamín');
  fireEvent.press(screen.getByRole('button', { name: 'Anotar en la fila' }));
  act(() => screen.rerender(draw(false)));
  await waitFor(() => expect(titles).toContain('Fijate si Benjamín quedó en la fila'));
  await shift.end();
});

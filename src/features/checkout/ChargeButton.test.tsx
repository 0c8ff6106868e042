/*
 * Checks that a changed sum blocks the charge button for a moment, and that it works again
 * afterwards.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { ChargeButton } from './ChargeButton';

it('a tap that was meant for the sum before a colleague changed it pays nothing', () => {
  jest.useFakeTimers();
  const charge = jest.fn();
  const button = (due: number) => (
    <ChargeButton title={`Cobrar ${due}`} due={due} onPress={charge} />
  );
  const tap = () => fireEvent.press(screen.getByRole('button'));
  render(button(26_700));
  // The new sum starts the 1000 ms rest; the 1100 ms below outlast it.
  screen.rerender(button(17_800));
  tap();
  expect(charge).not.toHaveBeenCalled();
  // It counts from when the sum is in sight.
  act(() => jest.advanceTimersByTime(1100));
  tap();
  expect(charge).toHaveBeenCalledTimes(1);
});

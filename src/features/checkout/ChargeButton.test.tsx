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
  screen.rerender(button(17_800));
  tap();
  expect(charge).not.toHaveBeenCalled();
  act(() => jest.advanceTimersByTime(1000));
  tap();
  expect(charge).toHaveBeenCalledTimes(1);
});

/*
 * Exercises the command registry through the hook that screens use, with mounting and unmounting
 * standing for opening and closing a screen. The registry is one store for the whole module, so
 * each test must close its screens to leave it empty for the next.
 */
import { renderHook } from '@testing-library/react-native';
import { isNavCommandAvailable, runNavCommand, useNavCommand } from './navCommands';

/**
 * The handler is passed as a prop, so that `rerender` can swap it while the screen stays mounted.
 */
const openScreen = (handler: () => void) =>
  renderHook((latest: () => void) => useNavCommand('pos.cart', latest), { initialProps: handler });

it('runs the newest handler of the open screen, and nothing once it has closed', () => {
  const [first, second] = [jest.fn(), jest.fn()];
  const screen = openScreen(first);
  // The id is the same, so the effect doesn't run again; the registered command itself must reach
  // the new handler.
  screen.rerender(second);
  runNavCommand('pos.cart');
  expect([first.mock.calls.length, second.mock.calls.length]).toEqual([0, 1]);

  screen.unmount();
  expect(isNavCommandAvailable('pos.cart')).toBe(false);
  // Running a command that nobody offers does nothing and doesn't throw.
  runNavCommand('pos.cart');
  expect(second).toHaveBeenCalledTimes(1);
});

it('keeps the command of the entering screen when the leaving one closes later', () => {
  const [leaving, entering] = [jest.fn(), jest.fn()];
  const left = openScreen(leaving);
  const entered = openScreen(entering);
  // The second screen has replaced the entry by now. The cleanup compares command functions, finds
  // one that isn't its own and leaves it in place.
  left.unmount();
  runNavCommand('pos.cart');
  expect(entering).toHaveBeenCalledTimes(1);
  expect(leaving).not.toHaveBeenCalled();
  entered.unmount();
});

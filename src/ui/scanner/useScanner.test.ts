/*
 * Runs the scanner hook through two lookups that end only when the test resolves them. The camera
 * is closed and opened again during the first and stays open during the second, and only the
 * second may call `onClose`.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useScanner } from './useScanner';

it('leaves alone who has closed the camera while a code was looked up, also once it is open again', async () => {
  let finishLookup = () => {};
  let isStillWanted = () => true;
  const onClose = jest.fn();
  const onScan = (_code: string, isWanted: () => boolean) => {
    isStillWanted = isWanted;
    return new Promise<boolean>((resolve) => {
      finishLookup = () => resolve(true);
    });
  };
  const { result, rerender } = renderHook(useScanner, {
    initialProps: { visible: true, onClose, onScan },
  });
  const lookUp = async (code: string, meanwhile = () => {}) => {
    let scanning: Promise<unknown> = Promise.resolve();
    act(() => {
      scanning = result.current.scan(code);
    });
    meanwhile();
    finishLookup();
    await act(() => scanning);
  };
  await lookUp('1', () => {
    // Each change of `visible` adds one to the count of closings. It goes from 0 to 2 here, so the
    // first scan no longer finds the 0 it began with, although the camera is open again.
    for (const visible of [false, true]) rerender({ visible, onClose, onScan });
  });
  expect(isStillWanted()).toBe(false);
  expect(onClose).not.toHaveBeenCalled();
  await lookUp('2');
  expect(isStillWanted()).toBe(true);
  expect(onClose).toHaveBeenCalledTimes(1);
});

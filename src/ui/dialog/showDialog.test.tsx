/*
 * Runs dialogs inside a real OverlayHost and checks what each way out answers. Timers are faked,
 * since the back button counts only after the dialog has been on screen for a moment. The cases go
 * through showDialog, so the null of a dismissed question arrives as false.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { BackHandler } from 'react-native';
import { OverlayHost } from '../overlay/OverlayHost';
import { dismissQuestions } from './askEitherOr';
import { confirmDestructive } from './confirmDestructive';
import { showDialog } from './showDialog';

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

function pressBack() {
  // The newest listener belongs to what was opened last. Its handler is the second argument,
  // called here by hand because no device sends the event.
  const lastCall = jest.mocked(BackHandler.addEventListener).mock.lastCall;
  act(lastCall?.[1] as () => void);
}

/** The second press of two is for what lay there before. */
function pressBackAgain() {
  pressBack();
  expect(screen.getByRole('button', { name: 'Cancelar' })).toBeOnTheScreen();
  // The first press was ignored and the dialog is still there; after 600 ms of faked time the next
  // one dismisses it.
  act(() => jest.advanceTimersByTime(600));
  pressBack();
}

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(BackHandler, 'addEventListener');
  render(<OverlayHost>{null}</OverlayHost>);
});

test.each([
  ['the confirm button', () => press('Sí, verificado'), true],
  ['the cancel button', () => press('Cancelar'), false],
  ['the back button, once it was read,', pressBackAgain, false],
  ['the end of the session', () => act(dismissQuestions), false],
])('%s answers %s', async (_, answer, expected) => {
  let answered: Promise<boolean> | undefined;
  act(() => {
    answered = showDialog({
      title: '¿El cliente es mayor de 18 años?',
      confirmLabel: 'Sí, verificado',
      cancelLabel: 'Cancelar',
    });
  });
  answer();
  await expect(answered).resolves.toBe(expected);
});

test('only the confirm button runs a destructive step', async () => {
  const onConfirm = jest.fn();
  const ask = () =>
    act(() =>
      confirmDestructive({
        title: 'Eliminar rol',
        message: 'Las personas que lo tienen pierden sus permisos.',
        confirmLabel: 'Eliminar',
        onConfirm,
      }),
    );
  ask();
  press('Volver');
  // confirmDestructive runs its step in a promise callback. Without this wait the check below
  // would pass before the callback had a chance to run.
  await act(async () => undefined);
  expect(onConfirm).not.toHaveBeenCalled();
  ask();
  press('Eliminar');
  await act(async () => undefined);
  expect(onConfirm).toHaveBeenCalledTimes(1);
});

/*
 * Drives the toast store through its public functions and compares the titles that `useToasts`
 * gives, top to bottom. Time is faked, so timeouts, exits and the wait before a failure can be
 * taken back pass only when a test says so. The toasts, their timers and the last job live in
 * modules and outlast a test, which is why the toasts are cleared before each one. Changes go
 * through `act`, so that the hook has rendered again before the titles are read.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { AddToastOptions } from '@/core/notices/addToast';
import { type Job, setJob } from './jobs';
import {
  clearToasts,
  dismissLasting,
  dismissRead,
  dismissToast,
  mostUrgent,
  showToast,
  type Toast,
  takeBackFailures,
  useToasts,
} from './toasts';

/**
 * A function, as `result.current` is replaced with each render and a stored list would go stale.
 */
let shown: () => readonly Toast[];
/**
 * Brackets mark a toast that plays its exit: it is still in the list, but no longer counts as
 * live.
 */
const titles = () => shown().map(({ title, leaving }) => (leaving ? `(${title})` : title));
const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));

beforeEach(() => {
  jest.useFakeTimers();
  const { result } = renderHook(useToasts);
  shown = () => result.current;
  act(clearToasts);
});

// 'a' is dropped when 'd' arrives as the fourth, before 'd' is dismissed. 'e' then fits, since the
// leaving 'd' takes none of the three places.
test('keeps the newest three that are not leaving', () => {
  act(() => {
    for (const title of ['a', 'b', 'c']) showToast({ title });
    dismissToast(showToast({ title: 'd' }));
    showToast({ title: 'e' });
  });
  expect(titles()).toEqual(['e', '(d)', 'c', 'b']);
});

test('what asks for something comes back after what passes, and news of it is seen at once', () => {
  act(() => {
    showToast({ title: 'avisá a la cocina', timeout: 0, dedupeKey: 'kitchen' });
    for (const title of ['a', 'b', 'c']) showToast({ title, color: 'info' });
  });
  expect(titles()).toEqual(['c', 'b', 'a']);
  // Info stays 3200 ms and its exit takes 600. The kitchen notice was out of view all the while,
  // but kept in the store for its timeout of 0.
  pass(3800);
  expect(titles()).toEqual(['avisá a la cocina']);
  act(() => {
    for (const title of ['a', 'b', 'c']) showToast({ title });
    // The notice it replaces is out of view, so this one goes on top instead of taking over a
    // hidden place.
    showToast({ title: 'ya salió', dedupeKey: 'kitchen' });
  });
  expect(titles()).toEqual(['ya salió', 'c', 'b']);
});

test('what is in the way goes early, unless it failed, can be undone or is counted out', () => {
  act(() => {
    showToast({ title: 'pedido', color: 'success', timeout: 21_000 });
    showToast({ title: 'fallo', color: 'danger' });
    showToast({ title: 'borrado', action: { label: 'Deshacer', onPress: () => undefined } });
  });
  // The 21 seconds don't protect 'pedido': colour, action and `isCounted` decide, not the time
  // left.
  act(dismissRead);
  expect(titles()).toEqual(['borrado', 'fallo', '(pedido)']);
  act(() => void showToast({ title: 'vuelto', color: 'success', isCounted: true }));
  act(dismissRead);
  expect(titles()).toEqual(['vuelto', 'borrado', 'fallo', '(pedido)']);
  // The next guest would leave without paying it.
  act(() => void showToast({ title: 'no se agregó', timeout: 0, staysInFront: true }));
  act(dismissRead);
  expect(titles()[0]).toBe('(vuelto)');
});

test('where there is room for one, only what went wrong covers the change', () => {
  act(() => {
    showToast({ title: 'vuelto', color: 'success', timeout: 15_000, isCounted: true });
    showToast({ title: 'impreso', color: 'success' });
  });
  expect(mostUrgent(shown())?.title).toBe('vuelto');
  expect(titles()).toEqual(['vuelto', 'impreso']);
  act(() => void showToast({ title: 'avisá a la cocina', color: 'warning', timeout: 0 }));
  expect(mostUrgent(shown())?.title).toBe('vuelto');
  act(() => void showToast({ title: 'sin papel', color: 'danger' }));
  // The lasting warning and the failure leave no third place for 'impreso', which is timed and
  // therefore dropped for good.
  expect(titles()).toEqual(['vuelto', 'sin papel', 'avisá a la cocina']);
  expect(mostUrgent(shown())?.title).toBe('sin papel');
  pass(6000);
  expect(mostUrgent(shown())?.title).toBe('vuelto');
  // 6000 + 9000 ms use up the change's 15 seconds. Now that it is leaving, the lasting warning
  // gets its turn.
  pass(9000);
  expect(mostUrgent(shown())?.title).toBe('avisá a la cocina');
  act(() => {
    dismissLasting();
    showToast({ title: 'pedido nuevo', color: 'success' });
    showToast({ title: 'rechazado', color: 'success' });
  });
  // The leaving change still stands first in the list and is passed over.
  expect(mostUrgent(shown())?.title).toBe('rechazado');
});

test('the change takes the place of what was told of the last payment, and the first one', () => {
  const charged = { color: 'success', dedupeKey: 'charged' } as const;
  act(() => {
    showToast({ ...charged, title: 'con tarjeta' });
    showToast({ title: 'impreso', color: 'success' });
    // Same key, but only the new one is counted, so it moves to the top instead of into the old
    // place.
    showToast({ ...charged, title: 'vuelto', isCounted: true });
  });
  expect(titles()).toEqual(['vuelto', 'impreso']);
});

test('what stays until it is dismissed ends with the person who has read it', () => {
  act(() => {
    showToast({ title: 'devolvé el pago', timeout: 0 });
    showToast({ title: 'fallo', color: 'danger' });
    dismissLasting();
  });
  expect(titles()).toEqual(['fallo', '(devolvé el pago)']);
});

test('a repeated notice takes the place of the live one and starts its time anew', () => {
  act(() => {
    showToast({ title: '1 pedido', dedupeKey: 'orders', timeout: 1000 });
    showToast({ title: 'otro', timeout: 0 });
  });
  pass(900);
  // Replaced at 900 ms, the first timer is stopped; otherwise it would fire at 1000. The new one
  // runs until 1900.
  act(() => void showToast({ title: '2 pedidos', dedupeKey: 'orders', timeout: 1000 }));
  pass(900);
  expect(titles()).toEqual(['otro', '2 pedidos']);
  pass(100);
  expect(titles()).toEqual(['otro', '(2 pedidos)']);
  // A leaving toast is not replaced, so the same key adds a new one on top.
  act(() => void showToast({ title: '3 pedidos', dedupeKey: 'orders' }));
  expect(titles()).toEqual(['3 pedidos', 'otro', '(2 pedidos)']);
});

test('leaves by itself after the time of its colour, and is gone 600 ms later', () => {
  let ready = '';
  act(() => {
    ready = showToast({ title: 'listo', color: 'success' });
    showToast({ title: 'falló', color: 'danger' });
    showToast({ title: 'queda', timeout: 0 });
  });
  pass(2600);
  expect(titles()).toEqual(['queda', 'falló', '(listo)']);
  // It is leaving already, so this does nothing; a second exit timer would keep it past the 600
  // ms.
  act(() => dismissToast(ready));
  pass(600);
  expect(titles()).toEqual(['queda', 'falló']);
  pass(60_000);
  expect(titles()).toEqual(['queda']);
});

test('whoever tries again takes back what went wrong before, and nothing else', () => {
  const save = { layer: 'sheet', button: 'Guardar' };
  const told = (job: Job | null, notice: AddToastOptions) => {
    setJob(job);
    showToast(notice);
  };
  // Three notices, of which only two can be taken back: info is no failure and remembers no job.
  const start = () => {
    act(clearToasts);
    act(() => {
      told({ layer: undefined, button: 'Imprimir' }, { title: 'impresora', color: 'danger' });
      told(save, { title: 'hora inválida', color: 'warning' });
      told(save, { title: 'lista', color: 'info' });
    });
  };
  const without = (title: string) => ['lista', title, 'impresora'];

  start();
  // Too soon: under 450 ms counts as the second of two quick taps.
  act(() => takeBackFailures(save));
  expect(titles()).toEqual(without('hora inválida'));
  pass(450);
  // Another button on the same sheet is another job.
  act(() => takeBackFailures({ ...save, button: 'Cancelar' }));
  expect(titles()).toEqual(without('hora inválida'));
  act(() => takeBackFailures(save));
  expect(titles()).toEqual(without('(hora inválida)'));

  start();
  pass(450);
  // No button, as after "Enter" in a field: the layer alone has to match.
  act(() => takeBackFailures({ layer: 'sheet' }));
  expect(titles()).toEqual(without('(hora inválida)'));

  act(clearToasts);
  // With a timeout given, the failure doesn't store its job, so no retry ends it.
  act(() => told(save, { title: 'sin comanda', color: 'danger', timeout: 0 }));
  pass(450);
  act(() => takeBackFailures(save));
  expect(titles()).toEqual(['sin comanda']);
});

test('does what it offers once, however quickly people tap', () => {
  const undo = jest.fn();
  act(() => void showToast({ title: 'vaciado', action: { label: 'Deshacer', onPress: undo } }));
  // Taken once, so both presses reach the same wrapped action, which remembers that it ran.
  const action = shown()[0]?.action;
  action?.onPress();
  action?.onPress();
  expect(undo).toHaveBeenCalledTimes(1);
});

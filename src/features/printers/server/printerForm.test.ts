/*
 * Tests the printer form against the demo backend: registering, saving only changes, going back on
 * a choice, deleting with undo, and the list of stations. Most tests drive the hook through
 * openForm, which mounts it beside a live list of printers; one renders the real sheet and presses
 * its buttons. Results are read from the demo's state, from that list, or from the toasts caught
 * in `notices`.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import { createElement } from 'react';
import { printerId } from '#demo/seed/printers';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { usePrinters } from '@/printing/server-printers/printerQueries';
import { PrinterFormSheet } from './PrinterFormSheet';
import { stationOptions } from './stationOptions';
import { usePrinterForm } from './usePrinterForm';

let shift: Awaited<ReturnType<typeof startTestShift>>;
let notices: AddToastOptions[];
/**
 * Shared by all tests, so its calls must be cleared before each one; otherwise a wait for `onDone`
 * could be met by an earlier test.
 */
const onDone = jest.fn();

beforeEach(async () => {
  jest.clearAllMocks();
  jest.spyOn(console, 'error').mockReturnValue();
  notices = [];
  // `push` returns the new length, which serves as the toast's id: "1" for the first, "2" for the
  // next.
  setToastAdapter({ add: (notice) => String(notices.push(notice)) });
  shift = await startTestShift();
});
afterEach(() => shift.end());

/**
 * Looks the printer up in the demo's state at each call, past any cache of the app.
 */
const stored = (name: string) => shift.demo.state.printers.get(printerId(name));

/**
 * Opens the form for the printer of that name. Without a name nothing matches, and the form starts
 * as for a new printer.
 */
async function openForm(name?: string) {
  const { result: list } = renderHook(() => usePrinters(), { wrapper: shift.wrapper });
  // The list has to be there before it is searched, or an existing printer would open as a new
  // one.
  await waitFor(() => expect(list.current.data).toBeDefined());
  const printer = list.current.data?.find((one) => one.name === name);
  const form = renderHook(() => usePrinterForm(printer, onDone), { wrapper: shift.wrapper });
  // Throws away the requests made while opening, so that later checks see only those of the form.
  shift.takeCalls();
  return { ...form, list };
}

it('registers a printer once it has a name', async () => {
  const { result: form, list } = await openForm();
  // Spaces alone are trimmed to nothing, so the form stops at the name and no request leaves.
  act(() => form.current.change({ name: '  ', ipAddress: ' ' }));
  act(() => form.current.submit());
  expect(form.current.failure).toMatchObject({ title: 'El nombre es obligatorio.' });
  expect(shift.takeCalls()).toEqual([]);

  act(() => form.current.change({ name: ' Barra ' }));
  // The first submit meets this 500 and leaves its message in `failure`; the second, with the same
  // fields, goes through.
  shift.demo.switches.add({ method: 'POST', path: 'printers', answer: { status: 500 } });
  act(() => form.current.submit());
  await waitFor(() => expect(form.current.failure?.title).toBe('No se pudo crear la impresora.'));
  act(() => form.current.submit());
  await waitFor(() => expect(onDone).toHaveBeenCalled());
  // Two printers from the seed and the new one.
  await waitFor(() => expect(list.current.data).toHaveLength(3));
  expect(list.current.data?.find(({ name }) => name === 'Barra')).toMatchObject({
    type: 'NETWORK',
    connectionType: 'WIFI',
    paperWidth: 'MM_80',
    printStation: 'CAJA',
  });
});

it('saves only what was changed: a renamed printer gets no station, and nobody else’s tickets', async () => {
  // Stored before the form opens, so there is an address for the emptied field to take away.
  Object.assign(stored('Caja') ?? {}, { ipAddress: '192.168.1.50' });
  const { result: form } = await openForm('Caja');
  expect(form.current.fields.printStation).toBe('');
  // Changed behind the open form, which still holds the width it read. MM_58 surviving the save
  // shows that untouched fields are not written back.
  Object.assign(stored('Caja') ?? {}, { paperWidth: 'MM_58' });
  act(() => form.current.change({ name: 'Mesón', ipAddress: '' }));
  act(() => form.current.submit());
  await waitFor(() => expect(onDone).toHaveBeenCalled());
  expect(stored('Caja')).toMatchObject({
    name: 'Mesón',
    ipAddress: '',
    printStation: null,
    paperWidth: 'MM_58',
    connectionType: 'BLUETOOTH',
  });
});

it('takes back what a tap has made of the till’s printer', async () => {
  // The printer's type is left as it was, and that is what keeps Bluetooth on offer although the
  // connection now says WIFI.
  Object.assign(stored('Caja') ?? {}, { printStation: 'COCINA', connectionType: 'WIFI' });
  const { list } = await openForm();
  const printer = list.current.data?.find(({ name }) => name === 'Caja');
  const sheet = createElement(PrinterFormSheet, { printer, onClose: onDone });
  render(createElement(PhoneFrame, null, sheet), { wrapper: shift.wrapper });
  // Saving has to come last: the two chips before it only change fields.
  for (const name of ['Sin estación', 'Bluetooth', 'Guardar cambios']) {
    fireEvent.press(screen.getByRole('button', { name }));
  }
  await waitFor(() => expect(onDone).toHaveBeenCalled());
  expect(stored('Caja')).toMatchObject({ printStation: null, connectionType: 'BLUETOOTH' });
});

it('deletes a printer, which can be brought back after the sheet has closed', async () => {
  const form = await openForm('Cocina');
  act(() => form.result.current.remove());
  await waitFor(() => expect(onDone).toHaveBeenCalled());
  // One of the two seeded printers remains, and undoing brings the count back to two.
  await waitFor(() => expect(form.list.current.data).toHaveLength(1));
  // The hook is gone before the undo is pressed, so the toast's action must work without the
  // sheet.
  form.unmount();
  expect(notices).toMatchObject([{ title: 'Impresora eliminada', description: 'Cocina' }]);
  act(() => notices[0]?.action?.onPress());
  await waitFor(() => expect(form.list.current.data).toHaveLength(2));
  expect(notices.at(-1)?.title).toBe('Impresora restaurada');
});

it('offers each station of the categories once, and the one chosen so far', () => {
  // "cocina" and "COCINA " fall into one station, the blank and the null drop out, and CAJA comes
  // only from the current choice.
  const categories = ['cocina', 'Barra', ' ', null, 'COCINA ', 'parrilla 2'];
  expect(
    stationOptions(
      categories.map((printStation) => ({ printStation })),
      'CAJA',
    ),
  ).toEqual([
    { value: 'BARRA', label: 'Barra' },
    { value: 'CAJA', label: 'Caja' },
    { value: 'COCINA', label: 'Cocina' },
    { value: 'PARRILLA 2', label: 'Parrilla 2' },
  ]);
});

/*
 * Drives the whole write sheet against a demo shift and a fake NFC reader, from the choices in the
 * form to the link that ends up on a tag. Each test gets its own shift, whose wrapper surrounds
 * the sheet and whose state can be changed as a colleague would. Tests find controls by their
 * accessible names, hold a FakeTag to the reader and wait for the Spanish texts. They share one
 * onClose mock, which is cleared before each of them.
 */
import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { tableId } from '#demo/seed/floor';
import { qrPointId } from '#demo/seed/qrPoints';
import { fakeNfc } from '#tests/nfc/FakeNfcManager';
import { FakeTag } from '#tests/nfc/FakeTag';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { NfcWriteSheet } from './NfcWriteSheet';
import type { NfcWriteTarget } from './nfcWriteSession';

// Jest lifts this call above the imports, so the factory can't use an imported name and requires
// the fake by itself.
jest.mock(
  'react-native-nfc-manager',
  () => jest.requireActual('#tests/nfc/FakeNfcManager').fakeNfcLibrary,
);

let shift: Awaited<ReturnType<typeof startTestShift>>;
const onClose = jest.fn();

beforeEach(async () => {
  onClose.mockClear();
  shift = await startTestShift();
});
afterEach(() => shift.end());

const openSheet = (targets: readonly NfcWriteTarget[]) =>
  render(
    <PhoneFrame>
      <NfcWriteSheet targets={targets} onClose={onClose} />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );

const tableOne = (locationId: string) => [
  { id: '1', name: 'Mesa 1', url: 'https://boldo.kova.example/q/1', locationId },
];

const button = (name: string) => screen.getByRole('button', { name });

/** With its cross and by pressing beside it. */
function closeSheet() {
  for (const close of screen.getAllByRole('button', { name: 'Cerrar' })) fireEvent.press(close);
}

test('a tag that is being written keeps its sheet open', async () => {
  let goOn = () => {};
  // Holds the fake reader in the middle of a write until goOn is called, so that the checks below
  // meet the WRITING phase.
  fakeNfc.pause = new Promise((resolve) => {
    goOn = resolve;
  });
  openSheet(tableOne(BRANCHES.center));
  await waitFor(() => expect(button('Grabar')).toBeEnabled());
  fireEvent.press(button('Grabar'));
  const tag = new FakeTag('a');
  await fakeNfc.touch(tag);

  expect(await screen.findByText('Escribiendo…')).toBeVisible();
  closeSheet();
  expect(button('Cancelar')).toBeDisabled();
  expect(onClose).not.toHaveBeenCalled();

  // The same presses that did nothing during the write close the sheet once the phase is TAG_OK.
  goOn();
  expect(await screen.findByText('Grabado')).toBeVisible();
  expect(tag.link).toBe('https://boldo.kova.example/q/1');
  closeSheet();
  expect(onClose).toHaveBeenCalled();
});

test('people know before the start what stays open and what is for ever', async () => {
  // Password mode is the default, so a refused request for the keys leaves the form without them
  // and blocks the start.
  shift.demo.switches.add({ path: 'qr-points/nfc-keys', answer: { status: 403 } });
  openSheet(tableOne(BRANCHES.beach));
  expect(await screen.findByText(/No pudimos preparar la protección/)).toBeVisible();
  expect(button('Grabar')).toBeDisabled();
  fireEvent.press(button('Reintentar'));
  // The keys have loaded by now, with none for this branch. That is only a warning: the tag can be
  // written, but stays rewritable.
  expect(await screen.findByText('Esta sucursal todavía no tiene contraseña')).toBeVisible();
  expect(button('Grabar')).toBeEnabled();

  const choose = (name: RegExp) => fireEvent.press(screen.getByRole('radio', { name }));
  const confirm = () => screen.getByRole('switch', { name: /Entiendo que el tag queda así/ });
  choose(/para siempre/);
  expect(button('Grabar')).toBeDisabled();
  fireEvent.press(confirm());
  expect(button('Grabar')).toBeEnabled();
  choose(/reescribible/);
  expect(button('Grabar')).toBeEnabled();
  // The confirmation given before was withdrawn by the change to another mode, so the lock asks
  // for it again.
  choose(/para siempre/);
  expect(button('Grabar')).toBeDisabled();
  choose(/con contraseña/);
  expect(button('Grabar')).toBeEnabled();
});

test('people hear before they write a tag that a colleague has changed its point', async () => {
  const { tables, qrPoints } = shift.demo.state;
  const targets = ['1', '2'].map((table) => ({
    id: qrPointId(table),
    name: `Mesa ${table}`,
    url: `https://boldo.kova.example/q/${qrPointId(table)}`,
    locationId: BRANCHES.center,
  }));
  openSheet(targets);
  await waitFor(() => expect(button('Empezar la tanda')).toBeEnabled());
  // The targets keep the name they had when the sheet opened, and the run compares it with the
  // fresh list.
  Object.assign(tables.get(tableId('1')) ?? {}, { code: 'Patio 1' });
  fireEvent.press(button('Empezar la tanda'));
  expect(await screen.findByText('Mesa 1 ahora es Mesa Patio 1')).toBeVisible();
  await fakeNfc.touch(new FakeTag('a'));
  expect(await screen.findByText('Grabado')).toBeVisible();

  Object.assign(qrPoints.get(qrPointId('2')) ?? {}, { deletedAt: '2026-05-04' });
  // A press right after the step before is not meant for this one.
  await waitFor(() => {
    // The press and its check share one callback: an ignored press leaves "Grabado" on the screen
    // and is repeated, while one that counts ends the loop before a further press.
    fireEvent.press(button('Siguiente soporte'));
    expect(screen.queryByText('Grabado')).toBeNull();
  });
  expect(await screen.findByText('Este punto ya no existe')).toBeVisible();
});

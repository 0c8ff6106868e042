import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { fakeNfc } from '#tests/nfc/FakeNfcManager';
import { FakeTag } from '#tests/nfc/FakeTag';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { NfcWriteSheet } from './NfcWriteSheet';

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

const openSheet = (locationId: string) =>
  render(
    <PhoneFrame>
      <NfcWriteSheet
        targets={[{ id: '1', name: 'Mesa 1', url: 'https://boldo.kova.example/q/1', locationId }]}
        onClose={onClose}
      />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );

const button = (name: string) => screen.getByRole('button', { name });

/** With its cross and by pressing beside it. */
function closeSheet() {
  for (const close of screen.getAllByRole('button', { name: 'Cerrar' })) fireEvent.press(close);
}

test('a tag that is being written keeps its sheet open', async () => {
  let goOn = () => {};
  fakeNfc.pause = new Promise((resolve) => {
    goOn = resolve;
  });
  openSheet(BRANCHES.center);
  await waitFor(() => expect(button('Grabar')).toBeEnabled());
  fireEvent.press(button('Grabar'));
  const tag = new FakeTag('a');
  await fakeNfc.touch(tag);

  expect(await screen.findByText('Escribiendo…')).toBeVisible();
  closeSheet();
  expect(button('Cancelar')).toBeDisabled();
  expect(onClose).not.toHaveBeenCalled();

  goOn();
  expect(await screen.findByText('Grabado')).toBeVisible();
  expect(tag.link).toBe('https://boldo.kova.example/q/1');
  closeSheet();
  expect(onClose).toHaveBeenCalled();
});

test('people know before the start what stays open and what is for ever', async () => {
  shift.demo.switches.add({ path: 'qr-points/nfc-keys', answer: { status: 403 } });
  openSheet(BRANCHES.beach);
  expect(await screen.findByText(/No pudimos preparar la protección/)).toBeVisible();
  expect(button('Grabar')).toBeDisabled();
  fireEvent.press(button('Reintentar'));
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
  choose(/para siempre/);
  expect(button('Grabar')).toBeDisabled();
});

import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { canShowDteIssue } from './canShowDteIssue';
import { IssueDteButton } from './IssueDteButton';
import { buildIssueDteDto } from './issueDteDto';

jest.mock('@/core/config/env', () => {
  const config = jest.requireActual('@/core/config/env');
  return { ...config, env: { ...config.env, featureDte: true } };
});
// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

it.each([
  ['119', '19', '100.00', '19.00', '119.00'],
  ['1000', undefined, '1000.00', '0.00', '1000.00'],
  ['10.005', '0.005', '10.00', '0.01', '10.01'],
])('declares of %s with %s of tax %s net', (total, taxTotal, net, tax, whole) => {
  expect(buildIssueDteDto({ id: 'id', total, taxTotal })).toEqual({
    docType: 'BOLETA_ELECTRONICA',
    orderId: 'id',
    netAmount: net,
    taxAmount: tax,
    exemptAmount: '0',
    totalAmount: whole,
  });
});

it('offers a document only where one may be issued', () => {
  const may = {
    featureEnabled: true,
    hasPermission: true,
    orderStatus: 'COMPLETED',
    boletaPolicy: 'OPTIONAL',
  } as const;
  const not = [
    { featureEnabled: false },
    { hasPermission: false },
    { orderStatus: 'PENDING' },
    { boletaPolicy: 'NEVER' },
    { boletaPolicy: undefined },
  ] as const;
  expect([{}, ...not].map((condition) => canShowDteIssue({ ...may, ...condition }))).toEqual([
    true,
    ...not.map(() => false),
  ]);
});

it('issues one document, also when nobody heard of the first', async () => {
  const shift = await startTestShift();
  const notices: AddToastOptions[] = [];
  setToastAdapter({ add: (notice) => String(notices.push(notice)) });
  const [orderId = ''] = shift.demo.state.orders.keys();
  const open = () =>
    render(
      <PhoneFrame>
        <IssueDteButton orderId={orderId} orderStatus="COMPLETED" />
      </PhoneFrame>,
      { wrapper: shift.wrapper },
    );
  const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
  const sent = () => shift.takeCalls().filter((call) => call === 'POST dte/issue');
  const isReady = () => screen.findByRole('button', { name: 'Emitir boleta', busy: false });

  open();
  await isReady();
  shift.demo.switches.add({ path: 'pos-orders/*', answer: { status: 503 } });
  press('Emitir boleta');
  await isReady();
  expect(sent()).toEqual([]);

  shift.demo.switches.add({ path: 'dte/issue', lose: 'answer' });
  const button = screen.getByRole('button', { name: 'Emitir boleta' });
  fireEvent.press(button);
  fireEvent.press(button);
  await isReady();
  expect(sent()).toHaveLength(1);

  screen.unmount();
  open();
  await isReady();
  notices.length = 0;
  shift.demo.switches.add({ path: 'pos-orders/*', answer: { status: 503 } });
  press('Emitir boleta');
  await waitFor(() => expect(notices).toHaveLength(1));
  expect(notices[0]?.description).toMatch(/^Puede que la boleta ya esté emitida/);
  await isReady();
  press('Emitir boleta');
  expect(await screen.findByText('¿Emitir la boleta otra vez?')).toBeOnTheScreen();
  press('Volver');
  await waitFor(isReady);
  expect(sent()).toEqual([]);

  const issueAgain = async () => {
    press('Emitir boleta');
    fireEvent.press(await screen.findByRole('button', { name: 'Emitir otra vez' }));
  };
  await issueAgain();
  await waitFor(() => expect(notices.at(-1)?.description).toMatch(/^No se emitió otra/));
  shift.demo.settings.conflictsNameTheRecord = true;
  await waitFor(isReady);
  await issueAgain();
  expect(await screen.findByText('Boleta electrónica')).toBeVisible();
  expect(shift.demo.state.taxDocuments.size).toBe(1);

  // The tax service has rejected it, and so it stays until somebody gets through with it again.
  const [boleta] = shift.demo.state.taxDocuments.values();
  Object.assign(boleta ?? {}, { status: 'REJECTED' });
  await screen.findByRole('button', { name: 'Reintentar emisión' });
  notices.length = 0;
  shift.demo.switches.add({ path: 'dte/*/retry', answer: { status: 500 } });
  press('Reintentar emisión');
  await waitFor(() => expect(notices).toHaveLength(1));
  expect(await screen.findByRole('button', { name: 'Reintentar emisión' })).toBeVisible();
  await shift.end();
});

/*
 * Checks that sharing a poster depends on there being a code and not on the point being active.
 * The same sheet is rendered first without a code and then with one, and isActive is false both
 * times.
 */
import { render, screen, waitFor } from '@testing-library/react-native';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { QrPosterSheet } from './QrPosterSheet';
// The sheet loads it on demand, which may take longer than a test waits.
import './poster/QrPoster';

test('a table without a code has nothing to print, one that takes no orders has', async () => {
  const shift = await startTestShift();
  const sheet = (url: string, permanentId: string | null) => (
    <PhoneFrame>
      <QrPosterSheet
        url={url}
        subject={{ kind: 'TABLE', label: '5' }}
        gate={{ permanentId, isActive: false, tableQrToken: permanentId }}
        onClose={() => undefined}
      />
    </PhoneFrame>
  );
  const { rerender } = render(sheet('', null), { wrapper: shift.wrapper });
  expect(await screen.findByText('Todavía no hay un QR generado')).toBeVisible();
  // A function, so that the button is looked up anew after the rerender and not held from the
  // earlier one.
  const share = () => screen.getByRole('button', { name: 'Compartir o guardar' });
  expect(share()).toBeDisabled();

  rerender(sheet('https://boldo.kova.example/q/5', '5'));
  expect(screen.getByText('Este punto QR está desactivado')).toBeVisible();
  // The note about the paused point shows at once, but the button may be enabled only later, hence
  // the wait.
  await waitFor(() => expect(share()).toBeEnabled());
  await shift.end();
});

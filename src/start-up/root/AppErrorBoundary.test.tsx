/*
 * Draws a page that throws until `failure` is cleared, and goes through the boundary's fallback,
 * its retry and its reports.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { View } from 'react-native';
import { reportFatalError } from '../crash-reports/crashReports';
import { AppErrorBoundary } from './AppErrorBoundary';

jest.mock('../crash-reports/crashReports', () => ({ reportFatalError: jest.fn() }));

let failure: Error | null;

function Page() {
  if (failure) throw failure;
  return <View aria-label="Ventas" />;
}

test('a screen that throws can be tried again, and each failure is reported', () => {
  // React logs errors that a boundary catches; this keeps them out of the output.
  jest.spyOn(console, 'error').mockImplementation(() => undefined);
  failure = new Error('Broken');
  render(
    <AppErrorBoundary>
      <Page />
    </AppErrorBoundary>,
  );
  fireEvent.press(screen.getByRole('button', { name: 'Reintentar' }));
  expect(screen.getByText('Algo salió mal')).toBeTruthy();
  // Once for the first drawing, once for the retry, which failed too.
  expect(reportFatalError).toHaveBeenCalledTimes(2);
  expect(reportFatalError).toHaveBeenCalledWith(failure, expect.any(String));

  // `Page` reads this when it is drawn, so the next retry succeeds.
  failure = null;
  fireEvent.press(screen.getByRole('button', { name: 'Reintentar' }));
  expect(screen.getByLabelText('Ventas')).toBeTruthy();
});

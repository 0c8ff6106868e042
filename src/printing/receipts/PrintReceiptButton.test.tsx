/*
 * Checks that the button depends on the right to reprint and that the right to create orders
 * doesn't stand in for it. Each case turns enforcement on and grants a single permission.
 */
import '@/core/device/writeBehindStorage';
import { QueryClientProvider } from '@tanstack/react-query';
import { render, screen } from '@testing-library/react-native';
import { queryClient } from '@/core/cache/queryClient';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { PrintReceiptButton } from './PrintReceiptButton';

afterEach(() => setPermissionEnforcement(false));

it.each([
  ['POS_REPRINT_RECEIPT', true],
  ['POS_CREATE_ORDER', false],
])('who has %s alone may print the receipt of a paid order: %p', (right, mayPrint) => {
  setPermissionEnforcement(true);
  useCurrentUserStore.setState({ permissions: { [right]: { scope: 'TENANT_ONLY' } } });
  render(
    <QueryClientProvider client={queryClient}>
      <PrintReceiptButton orderId="paid" />
    </QueryClientProvider>,
  );
  // queryByRole answers null where getByRole would throw, so a missing button can be compared too.
  expect(screen.queryByRole('button') !== null).toBe(mayPrint);
});

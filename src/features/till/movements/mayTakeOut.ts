import type { QueryClient } from '@tanstack/react-query';
import { lookNow } from '@/core/cache/lookNow';
import { formatCLP } from '@/core/money/money';
import { inDrawer } from '@/domain/till/expectedCash';
import { expectedCashQuery } from '@/domain/till/tillQueries';
import { readUnsentCash } from '@/domain/till/unsentCash';
import { showDialog } from '@/ui';

/**
 * Asks people before more leaves a drawer than should be in it: a digit too many would only show as a surplus when the
 * till is closed. Who counts it blind must not learn its sum this way.
 */
export async function mayTakeOut(client: QueryClient, tillId: string, amount: number) {
  const [figures, unsentCash] = await Promise.all([
    lookNow(client, expectedCashQuery(tillId)),
    readUnsentCash(tillId).catch(() => null),
  ]);
  if (!figures || figures.blind || unsentCash === null) return true;
  const expected = inDrawer(figures.expectedCash, unsentCash);
  if (!expected?.round().lessThan(amount)) return true;
  return showDialog({
    title: '¿Sacar más de lo que hay en la caja?',
    message: `Son ${formatCLP(amount)}, y el efectivo esperado es ${formatCLP(expected)}. Revisá el monto.`,
    cancelLabel: 'Volver',
    confirmLabel: `Sacar ${formatCLP(amount)}`,
    isDestructive: true,
  });
}

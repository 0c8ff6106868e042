/*
 * Warns that cash of sales not yet uploaded makes the drawer hold more than expected; zero shows
 * nothing.
 */
import { formatCLP } from '@/core/money/money';
import { Callout } from '@/ui';

export function UnsentSalesWarning({ cash }: { cash: number }) {
  if (cash === 0) return null;
  return (
    <Callout
      variant="warning"
      title={`${formatCLP(cash)} de ventas sin subir`}
      description="Ese efectivo ya está en el cajón, pero todavía no en lo esperado. Queda anotado en el cierre."
    />
  );
}

import { Callout } from '@/ui';
import { useTakesMoney } from '../useTakesMoney';

/** For whoever would otherwise hear it from the server, with the guests' money in hand. */
export const CashierChargesNote = () =>
  useTakesMoney() ? null : (
    <Callout
      variant="warning"
      title="En esta sucursal cobra quien maneja la caja"
      description="No recibas el pago: pedile que lo cobre."
    />
  );

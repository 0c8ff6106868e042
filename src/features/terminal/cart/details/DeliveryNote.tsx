import { useMoneyOnCart } from '@/domain/sales/checkout/earlier-attempts/useMoneyOnCart';
import { useIsOnline } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { Callout } from '@/ui';

/** Only what is saved as a delivery has an address: no order takes one later. */
export function DeliveryNote({ onSave }: { onSave: () => void }) {
  const isOnline = useIsOnline();
  const isBegun = useMoneyOnCart() !== null;
  if (!isOnline || isBegun) return null;
  return (
    <Callout
      title="Si lo cobrás acá, queda sin dirección"
      description="Guardalo como delivery con su dirección. Se cobra después, desde Pedidos o al entregarlo."
      action={{ label: 'Guardar como delivery', onPress: onSave }}
    />
  );
}

import { useOfflineStatus } from '@/core/device/useOfflineStatus';
import { useMoneyOnCart } from '@/domain/sales/checkout/earlier-attempts/useMoneyOnCart';
import { Callout } from '@/ui';

/** Only what is saved as a delivery has an address: no order takes one later. */
export function DeliveryNote({ onSave }: { onSave: () => void }) {
  const { isOffline } = useOfflineStatus();
  const isBegun = useMoneyOnCart() !== null;
  if (isOffline || isBegun) return null;
  return (
    <Callout
      title="Si lo cobrás acá, queda sin dirección"
      description="Guardalo como delivery con su dirección. Se cobra después, desde Pedidos o al entregarlo."
      action={{ label: 'Guardar como delivery', onPress: onSave }}
    />
  );
}

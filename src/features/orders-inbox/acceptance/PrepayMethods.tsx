/*
 * Lets the cashier choose a payment method and fill in what its tender needs, or tells why there
 * is nothing to choose from. It keeps no state: selection and tender live in the flow, where the
 * sheet's charge button reads them too.
 */
import { View } from 'react-native';
import { PaymentMethodSelector } from '@/domain/sales/payments/blocks/PaymentMethodSelector';
import { TenderDetails } from '@/domain/sales/payments/tender/TenderDetails';
import { StateView, Text } from '@/ui';
import { space } from '@/ui/tokens';
import type { useCollectPrepayFlow } from './useCollectPrepayFlow';

export function PrepayMethods({ flow }: { flow: ReturnType<typeof useCollectPrepayFlow> }) {
  const { order, tender, methods, isLoading, hasFailed, retry, selectedId, select, isPending } =
    flow;
  // Loading and failure come before the empty list, which would otherwise be told as a branch
  // without active methods.
  if (isLoading) return <Text tone="muted">Cargando métodos…</Text>;
  if (hasFailed) return <StateView error onRetry={retry} />;
  if (methods.length === 0) {
    return (
      <Text tone="muted">
        No hay métodos de pago activos en esta sucursal. Configuralos en Ajustes → Pagos para poder
        cobrar en caja.
      </Text>
    );
  }
  return (
    // What is charged is what was in sight at the press.
    <View style={{ gap: space.md, pointerEvents: isPending ? 'none' : 'auto' }}>
      <PaymentMethodSelector
        methods={methods}
        selectedId={selectedId}
        onSelect={select}
        surchargeLabels={{}}
      />
      <TenderDetails tender={tender} total={Number(order.total)} />
    </View>
  );
}

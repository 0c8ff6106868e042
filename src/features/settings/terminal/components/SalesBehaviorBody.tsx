/*
 * Offers the switches for how the branch takes orders: whether pickup is accepted and whether
 * orders wait for review. Nothing is kept here between renders; both switches read from and save
 * through the one query, so there is no save button and no unsaved work to report.
 */
import { View } from 'react-native';
import { useBranchSettingsPatch } from '@/domain/branches/useBranchSettingsPatch';
import { FormSkeleton, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { SettingsLoadError } from '../SettingsLoadError';
import { TerminalSwitch } from './TerminalSwitch';

export function SalesBehaviorBody() {
  const query = useBranchSettingsPatch();
  // The error comes first, because a failed load may also have no settings and would then look
  // like one still under way.
  if (query.isError) {
    return (
      <SettingsLoadError
        label="No se pudo cargar la configuración de venta."
        onRetry={() => void query.refetch()}
      />
    );
  }
  // Without settings the switches would show a position that the branch may not have, so they
  // wait.
  if (!query.settings) return <FormSkeleton rows={2} />;
  // Both switches ask for confirmation, as they change how orders are handled as soon as they are
  // saved.
  return (
    <View style={{ gap: space.md }}>
      <Text variant="subtitle">Pedidos de esta sucursal</Text>
      <Text variant="caption" tone="muted">
        Define qué pedidos aceptas y cuáles necesitan revisión.
      </Text>
      <TerminalSwitch
        query={query}
        setting="allowPickupOrders"
        label="Aceptar pedidos para retirar"
        hint="Permite que el cliente retire su pedido en el local"
        confirmation={{
          title: 'Cambiar pedidos para retirar',
          message: 'Esto afecta de inmediato si la sucursal acepta pedidos para retirar.',
        }}
      />
      <TerminalSwitch
        query={query}
        setting="requiresReviewBeforeFulfillment"
        label="Revisar pedidos antes de preparar"
        hint="Deja confirmar el pedido antes de enviarlo a cocina"
        confirmation={{
          title: 'Cambiar revisión de pedidos',
          message:
            'Esto cambia si las nuevas órdenes esperan revisión antes de pasar a preparación.',
        }}
      />
    </View>
  );
}

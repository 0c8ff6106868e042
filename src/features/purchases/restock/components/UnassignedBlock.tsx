import { View } from 'react-native';
import { withUnit } from '@/core/text/quantity';
import { Callout, DetailCard, DetailRow } from '@/ui';
import { space } from '@/ui/tokens';
import type { UnassignedNeed } from '../suggestReorderOrders';

/** What is low and can't be ordered from anybody. */
export const UnassignedBlock = ({ needs }: { needs: readonly UnassignedNeed[] }) => (
  <View style={{ gap: space.md }}>
    <Callout
      variant="warning"
      title={`${needs.length} sin proveedor`}
      description="Estos están bajos pero no tienen un proveedor asignado, así que no entran en ninguna orden. Asignáles uno desde su ficha para poder pedirlos."
    />
    <DetailCard>
      {needs.map(({ inventoryItemId, itemName, stockNeeded, unit }) => (
        <DetailRow
          key={inventoryItemId}
          label={itemName}
          value={`Faltan ${withUnit(stockNeeded, unit)}`}
        />
      ))}
    </DetailCard>
  </View>
);

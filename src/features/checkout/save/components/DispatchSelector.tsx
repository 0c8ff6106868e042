/*
 * Lets the user choose how a delivery is dispatched and explains the choice in a line below. The
 * courier list is mounted only in 'courier' mode, while the mode and the chosen id live in the
 * parent's draft.
 */
import { StyleSheet, View } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { useCouriers } from '@/domain/orders/couriers/courierQueries';
import { NO_COURIERS } from '@/domain/orders/couriers/noCouriersText';
import { Segmented, Text } from '@/ui';
import { space } from '@/ui/tokens';
import type { DispatchMode } from '../dispatchRules';
import type { DeliveryDraft } from '../useDeliveryDraft';
import { CourierChoice } from './CourierChoice';

/**
 * "as const" keeps the values as literal types, so they can be matched with DispatchMode instead
 * of widening to string.
 */
const MODES = [
  { value: 'pool', label: 'A la bolsa' },
  { value: 'courier', label: 'Asignar' },
  { value: 'later', label: 'Después' },
] as const;

const HINTS: Record<DispatchMode, string> = {
  pool: 'La toma el primer repartidor disponible',
  courier: 'Elegís vos quién la lleva',
  later: 'Se despacha más tarde desde Tickets',
};

/**
 * DeliveryFields spreads its whole draft into this component; only these four members are used.
 */
type DispatchSelectorProps = Pick<
  DeliveryDraft,
  'mode' | 'chooseMode' | 'courierId' | 'toggleCourier'
>;

export function DispatchSelector({
  mode,
  chooseMode,
  courierId,
  toggleCourier,
}: DispatchSelectorProps) {
  const mayAssign = useCan('DELIVERY_ASSIGN');
  // Undefined until data arrives, and undefined is not 0, so 'pool' keeps its usual hint until the
  // list is known to be empty.
  const { data: couriers } = useCouriers(mayAssign);
  return (
    <View style={styles.field}>
      <Text variant="label" tone="muted">
        Despacho
      </Text>
      <Segmented
        label="Cómo se despacha el delivery"
        options={MODES}
        value={mode}
        onChange={chooseMode}
      />
      <Text variant="caption" tone="faint">
        {mode === 'pool' && couriers?.length === 0 ? NO_COURIERS : HINTS[mode]}
      </Text>
      {mode === 'courier' ? <CourierChoice chosenId={courierId} onToggle={toggleCourier} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: space.sm },
});

/*
 * Shows that a delivery failed and, once a phone is known, buttons to contact the customer with a
 * message that names the order.
 */
import { StyleSheet, View } from 'react-native';
import { FAILED_DELIVERY_TEXT } from '@/domain/orders/couriers/failedDeliveryText';
import type { DeliveryAssignment } from '@/domain/orders/couriers/types';
import { ContactButtons, Text } from '@/ui';
import { useCustomerPhone } from '../useCustomerPhone';

export function FailedDelivery({ assignment }: { assignment: DeliveryAssignment }) {
  // DeliveryRow mounts this component only for FAILED, so the phone hook runs for those rows
  // alone. The failure text doesn't wait for its result.
  const phone = useCustomerPhone(assignment);
  return (
    <View style={styles.line}>
      <Text variant="caption" tone="danger" style={styles.text}>
        {FAILED_DELIVERY_TEXT}
      </Text>
      {phone ? (
        <ContactButtons
          phone={phone}
          message={`Hola, te contactamos por el pedido #${assignment.orderNumber}.`}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center' },
  text: { flexShrink: 1 },
});

/*
 * Draws one courier as a pressable row: status tile, name over vehicle and email, and the status
 * in words. Pressing it anywhere calls onSettle, which the page binds to this courier.
 */
import { StyleSheet, View } from 'react-native';
import { courierName } from '@/domain/orders/couriers/courierName';
import type { Courier } from '@/domain/orders/couriers/types';
import { PressableScale, Text } from '@/ui';
import { font, space } from '@/ui/tokens';
import { courierStatusLook } from '../statusLooks';
import { StatusTile } from './StatusTile';

type CourierRowProps = { courier: Courier; onSettle: () => void };

export function CourierRow({ courier, onSettle }: CourierRowProps) {
  const { email, vehicleType, status } = courier;
  // One lookup gives all three, so the tile, the coloured word and the accessible label agree on
  // the status.
  const { label, color, icon } = courierStatusLook(status);
  const name = courierName(courier);
  // Vehicle and email are filtered before they are joined, so a missing one leaves no stray dot: a
  // courier with only an email shows just that.
  return (
    <PressableScale
      role="button"
      aria-label={`Cuenta de ${name}, ${label}`}
      onPress={onSettle}
      style={styles.row}
    >
      <StatusTile icon={icon} color={color} />
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <Text variant="caption" tone="muted" numberOfLines={1}>
          {[vehicleType, email].filter(Boolean).join(' · ')}
        </Text>
      </View>
      <Text variant="caption" style={{ color }}>
        {label}
      </Text>
    </PressableScale>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 60,
    paddingVertical: 10,
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  name: { fontWeight: font.weight.bold },
});

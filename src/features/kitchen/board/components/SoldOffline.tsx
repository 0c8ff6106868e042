import Receipt from 'lucide-react-native/icons/receipt-text';
import WifiOff from 'lucide-react-native/icons/wifi-off';
import { StyleSheet, View } from 'react-native';
import type { OfflineMark } from '@/domain/orders/offlineMark';
import { Text } from '@/ui';
import { colors, font, radius, space } from '@/ui/tokens';

/** The clock of such a ticket begins when the network was back, and its dishes may be served by then. */
export function SoldOffline({ mark: { soldAt, isOnPaper } }: { mark: OfflineMark }) {
  const Icon = isOnPaper ? Receipt : WifiOff;
  // The day and its hour stay together.
  const sold = `Vendido sin conexión: ${soldAt.replaceAll(' ', '\u00a0')}`;
  return (
    <View accessible style={styles.box}>
      <Icon size={20} color={colors.text} style={styles.icon} />
      <View style={styles.texts}>
        {isOnPaper ? <Text style={styles.title}>Ya salió en papel</Text> : null}
        <Text style={isOnPaper ? styles.detail : styles.title}>{sold}</Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    gap: space.sm,
    padding: space.sm,
    borderRadius: radius.sm,
    borderWidth: 1,
    borderColor: colors.textFaint,
    backgroundColor: colors.surfaceAlt,
  },
  icon: { marginTop: 2 },
  texts: { flex: 1 },
  // Read from two metres away.
  title: { fontSize: 18, fontWeight: font.weight.black },
  // On one line in the narrowest column.
  detail: { fontSize: font.size.sm, fontWeight: font.weight.medium },
});

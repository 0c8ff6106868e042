import ClipboardCheck from 'lucide-react-native/icons/clipboard-check';
import { StyleSheet, View } from 'react-native';
import { colors, radius, withAlpha } from '@/ui/tokens';

/** Somebody has to accept an order with this product before the kitchen gets it. */
export const ConfirmBadge = () => (
  <View accessible role="img" aria-label="Requiere revisión antes de cocina" style={styles.pill}>
    <ClipboardCheck size={13} color={colors.warning} />
  </View>
);

const styles = StyleSheet.create({
  pill: {
    paddingHorizontal: 6,
    paddingVertical: 3,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: withAlpha(colors.warning, 0.35),
    backgroundColor: withAlpha(colors.warning, 0.14),
  },
});

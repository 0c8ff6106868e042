import { StyleSheet } from 'react-native';
import { colors, radius, space } from '@/ui/tokens';

/** How each sale lies on the list of those that wait. */
export const saleCard = StyleSheet.create({
  card: {
    gap: space.md,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.surface,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  grows: { flex: 1 },
});

/*
 * Draws the button that ends the list of branches and leaves it to the caller what a press does.
 */
import Plus from 'lucide-react-native/icons/plus';
import { StyleSheet } from 'react-native';
import { PressableScale, Text } from '@/ui';
import { useKeptClear } from '@/ui/toast/keptClear';
import { colors, font, radius, space } from '@/ui/tokens';

export function AddBranchRow({ onPress }: { onPress: () => void }) {
  // The hook gets hold of the row through this ref, so the ref has to stay on the outermost view.
  const view = useKeptClear();
  return (
    <PressableScale
      ref={view}
      role="button"
      aria-label="Crear una sucursal nueva"
      onPress={onPress}
      style={styles.row}
    >
      <Plus size={18} color={colors.textMuted} />
      <Text tone="muted" style={styles.label}>
        Crear otra sucursal
      </Text>
    </PressableScale>
  );
}

/**
 * A dashed outline without a fill sets this row apart from the filled ones that stand for existing
 * branches.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.sm,
    minHeight: 56,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: colors.border,
  },
  label: { fontWeight: font.weight.medium },
});

/*
 * Turns what layoutWarnings finds in a layout into lines with an icon, worked out anew on each
 * render. The messages double as React keys, so no two of them may be alike.
 */
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import { colors, radius, space } from '@/ui/tokens';
import type { QrSheetLayout } from '../qrSheetLayout';
import { layoutWarnings } from './layoutWarnings';

export function DesignWarnings({ layout }: { layout: QrSheetLayout }) {
  const messages = layoutWarnings(layout);
  // An empty box would still show its padding and border.
  if (messages.length === 0) return null;
  return (
    <View aria-live="polite" style={styles.box}>
      {messages.map((message) => (
        <View key={message} style={styles.line}>
          <TriangleAlert size={18} color={colors.warning} />
          <Text variant="caption" style={styles.text}>
            {message}
          </Text>
        </View>
      ))}
    </View>
  );
}

/**
 * The two hex digits added to the colour are its opacity, so colors.warning has to be in the
 * #rrggbb form.
 */
const styles = StyleSheet.create({
  box: {
    gap: space.sm,
    padding: space.md,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: `${colors.warning}33`,
    backgroundColor: `${colors.warning}14`,
  },
  line: { flexDirection: 'row', gap: space.sm },
  text: { flex: 1 },
});

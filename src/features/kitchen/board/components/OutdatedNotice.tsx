/*
 * Draws the red banner saying since when the board hasn't been updated and that new tickets may be
 * missing.
 */
import CloudOff from 'lucide-react-native/icons/cloud-off';
import { StyleSheet, View } from 'react-native';
import { sinceText } from '@/core/dates/dates';
import { Text } from '@/ui';
import { colors, font, radius, space } from '@/ui/tokens';

/** The tickets on the screen are still to be made, but there may be others. */
export function OutdatedNotice({ since }: { since: number }) {
  // The `alert` role lets a screen reader announce the banner when it appears, without anybody
  // moving the focus to it.
  return (
    <View role="alert" style={styles.banner}>
      <CloudOff size={20} color={colors.onDanger} />
      <Text style={styles.text}>
        {`Sin actualizar ${sinceText(since)}: pueden faltar comandas nuevas`}
      </Text>
    </View>
  );
}

/**
 * `flex: 1` on the text makes it wrap beside the icon in a narrow column.
 */
const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderRadius: radius.md,
    backgroundColor: colors.danger,
  },
  text: { flex: 1, fontWeight: font.weight.bold, color: colors.onDanger },
});

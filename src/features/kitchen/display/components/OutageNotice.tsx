/*
 * Tells why the board isn't being refreshed and, where a time is given, how old its orders are.
 * The status picks the title and description through kdsDisplayErrorCopy, and the window sets the
 * size of the text.
 */
import CloudOff from 'lucide-react-native/icons/cloud-off';
import { StyleSheet, View } from 'react-native';
import { formatTime } from '@/core/dates/dates';
import { Text } from '@/ui';
import { colors, font, radius, space } from '@/ui/tokens';
import { kdsDisplayErrorCopy } from '../kdsDisplayErrorCopy';
import { typeOf, useTypeSizes } from '../useTypeSizes';

type OutageNoticeProps = {
  /**
   * Null gives the "Sin conexión" copy, not the general one for unlisted statuses.
   */
  status: number | null;
  /** From when the orders on the screen are, if there are any. */
  since: number | null;
};

/** For the staff. Guests go on reading the numbers above it. */
export function OutageNotice({ status, since }: OutageNoticeProps) {
  const { note } = useTypeSizes();
  const { title, description } = kdsDisplayErrorCopy(status);
  return (
    <View role="status" style={styles.notice}>
      <CloudOff size={20} color={colors.textMuted} />
      <Text tone="muted" style={[styles.text, typeOf(note)]}>
        <Text style={[styles.title, typeOf(note)]}>{title}</Text>
        {` · ${description}`}
        {since === null ? '' : ` Última actualización: ${formatTime(since)}`}
      </Text>
    </View>
  );
}

/**
 * The text's flex of 1 holds it to the room beside the icon, so a long description wraps there
 * instead of running past the edge.
 */
const styles = StyleSheet.create({
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    marginHorizontal: space.lg,
    marginVertical: space.sm,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderRadius: radius.md,
    backgroundColor: colors.surfaceAlt,
  },
  text: { flex: 1 },
  title: { fontWeight: font.weight.bold },
});

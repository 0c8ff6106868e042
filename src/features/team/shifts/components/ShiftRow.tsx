/*
 * Lays out one shift for the open and the past rows alike: picture, name, schedule and badge. It
 * works out nothing about the shift itself, so the callers bring finished texts.
 */
import UserRound from 'lucide-react-native/icons/user-round';
import { StyleSheet, View } from 'react-native';
import { Badge, PersonAvatar, Text } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

type ShiftRowProps = {
  name: string;
  /** Missing when nobody knows whose shift it is. */
  initials?: string;
  /**
   * For the eye. In a text such as "4 h" the blank is replaced by one that doesn't break, so the
   * number stays with its unit.
   */
  schedule: string;
  /**
   * For the ear: the same facts in words, used in the label of the row.
   */
  scheduleSpoken: string;
  statusLabel: string;
  statusColor: string;
};

/**
 * The picture and its substitute share this size, so names line up whether or not there are
 * initials.
 */
const AVATAR = 44;

export function ShiftRow({
  name,
  initials,
  schedule,
  scheduleSpoken,
  statusLabel,
  statusColor,
}: ShiftRowProps) {
  // The row is read as a single element, with name, spoken schedule and status joined by full
  // stops.
  return (
    <View
      accessible
      role="group"
      aria-label={[name, scheduleSpoken, statusLabel].join('. ')}
      style={styles.row}
    >
      {initials ? (
        <PersonAvatar name={name} initials={initials} size={AVATAR} />
      ) : (
        <View style={styles.nobody}>
          <UserRound size={20} color={colors.textMuted} />
        </View>
      )}
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <Text variant="caption" tone="muted">
          {keepUnits(schedule)}
        </Text>
      </View>
      <Badge label={statusLabel} color={statusColor} />
    </View>
  );
}

/** No line ends between a number and its unit. */
const keepUnits = (text: string) => text.replace(/(\d) (h|min)\b/g, '$1\u00a0$2');

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: 10 },
  nobody: {
    width: AVATAR,
    height: AVATAR,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: AVATAR / 2,
    backgroundColor: colors.surfaceAlt,
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  name: { fontWeight: font.weight.bold },
});

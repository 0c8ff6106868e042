/*
 * Tells with a dot and a short text whether a branch is open, and when that changes next. The time
 * is given in the branch's zone.
 */
import { StyleSheet, View } from 'react-native';
import { formatTime } from '@/core/dates/dates';
import type { OpenState } from '@/domain/branches/opening-hours/isOpenNow';
import { Text } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

type OpenStatusChipProps = {
  status: OpenState;
  /** The branch's: its doors don't open by the clock of this device. */
  timeZone: string;
};

export function OpenStatusChip({ status, timeZone }: OpenStatusChipProps) {
  // Without a schedule there is nothing to claim, neither open nor closed. BranchRow counts on
  // this when it treats its row as empty.
  if (status.reason === 'no_schedule') return null;
  return (
    <View accessible style={styles.chip}>
      <View
        style={[styles.dot, { backgroundColor: status.open ? colors.success : colors.danger }]}
      />
      <Text variant="caption" tone={status.open ? 'success' : 'muted'} style={styles.text}>
        {statusText(status, timeZone)}
      </Text>
    </View>
  );
}

function statusText({ open, nextCloseAt, nextOpenAt }: OpenState, timeZone: string) {
  // The next change is the closing time while open and the opening time while closed; where it
  // isn't known, the state stands alone.
  const next = open ? nextCloseAt : nextOpenAt;
  const name = open ? 'Abierto' : 'Cerrado';
  if (!next) return name;
  // An open branch reads 'Abierto · cierra' and the time, a closed one 'Cerrado · abre' and the
  // time.
  return `${name} · ${open ? 'cierra' : 'abre'} ${formatTime(next, undefined, timeZone)}`;
}

const styles = StyleSheet.create({
  chip: { flexDirection: 'row', alignItems: 'center', gap: space.sm, minHeight: 36 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  // Small enough to stand beside the branch on a phone.
  text: { flexShrink: 1, fontSize: font.size.xs, fontWeight: font.weight.medium },
});

/*
 * Draws one activity event: its icon on a tinted disc, the title above an optional subtitle, and
 * the amount above the time. The zone comes from useZoneHere and goes into timeText, which gives
 * the hour alone for an event of today and the date with it for another day.
 */
import { StyleSheet, View } from 'react-native';
import { LOCALE } from '@/core/config/constants';
import { formatShortDateTime, formatTime, isoDateInTz, todayIsoInTz } from '@/core/dates/dates';
import { useZoneHere } from '@/domain/branches/branchZone';
import { Text, tabularNums } from '@/ui';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import type { ActivityEvent } from '../activityEvents';

export function ActivityRow({ event }: { event: ActivityEvent }) {
  // The icon gets a capital letter because JSX takes a lower-case tag for the name of a built-in
  // element, not for a variable.
  const { at, title, subtitle, amount, icon: Glyph, tint } = event;
  // Decides both which day counts as today and which hour is shown. In a zone four hours behind
  // UTC, 01:00 UTC on 10 May is still 21:00 on 9 May.
  const zone = useZoneHere();
  return (
    <View style={styles.row}>
      <View style={[styles.disc, { backgroundColor: withAlpha(tint, 0.16) }]}>
        <Glyph size={18} color={tint} />
      </View>
      <View style={styles.texts}>
        <Text numberOfLines={subtitle ? 2 : undefined} style={styles.strong}>
          {title}
        </Text>
        {subtitle ? (
          // Cut off, "-$500.000" would read as a few hundred.
          <Text variant="caption" tone="muted" numberOfLines={2}>
            {subtitle}
          </Text>
        ) : null}
      </View>
      <View style={styles.end}>
        {amount ? <Text style={[styles.strong, tabularNums]}>{amount}</Text> : null}
        <Text variant="caption" tone="faint" style={[styles.time, tabularNums]}>
          {timeText(at, zone)}
        </Text>
      </View>
    </View>
  );
}

/** Closings and web orders may be from days ago. */
const timeText = (at: string, zone: string) =>
  isoDateInTz(at, zone) === todayIsoInTz(zone)
    ? formatTime(at, LOCALE, zone)
    : formatShortDateTime(at, zone);

/**
 * The texts take the width that the disc and the end column leave. With minWidth 0 they may become
 * narrower than their content, so a long title wraps and doesn't push the amount out of the row.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    padding: space.md,
    borderRadius: radius.lg,
    backgroundColor: colors.surface,
  },
  disc: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center', borderRadius: 20 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  strong: { fontWeight: font.weight.bold },
  end: { alignItems: 'flex-end', gap: 2 },
  // A date stands above its time, and leaves the title its room.
  time: { maxWidth: 100, textAlign: 'right' },
});

/*
 * Draws the heading above a group of tickets: a dot, the day, and where known the till's owner and
 * its opening times. A group without a known till shows the day alone, because both other labels
 * are optional.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import type { HistoryHeader } from './historyRows';

/** The day of the tickets below, and the till that they belong to. */
export const GroupHeader = memo(function GroupHeader({
  dateLabel,
  ownerLabel,
  timingLabel,
  open,
}: HistoryHeader) {
  // One colour serves the dot and the timing text, so an open till stands out in both.
  const color = open ? colors.accent : colors.textFaint;
  return (
    <View role="heading" aria-level={2} style={styles.header}>
      <View style={[styles.dot, { backgroundColor: color }]} />
      <View style={styles.texts}>
        <Text>
          <Text style={styles.day}>{dateLabel}</Text>
          {ownerLabel ? <Text tone="muted">{`  ${ownerLabel}`}</Text> : null}
        </Text>
        {timingLabel ? (
          <Text variant="caption" style={{ color }}>
            {timingLabel}
          </Text>
        ) : null}
      </View>
    </View>
  );
});

/**
 * The radius of 4 is half the side of 8, which makes the dot round.
 */
const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    gap: space.sm,
    paddingTop: space.xl,
    paddingBottom: space.xs,
  },
  dot: { width: 8, height: 8, marginTop: 7, borderRadius: 4 },
  texts: { flex: 1, gap: 2 },
  day: { fontWeight: font.weight.bold },
});

/*
 * Shows a bottom sheet with a month calendar in which people tap the two ends of a range. The
 * sheet owns the month in view and the picked days, while the date arithmetic comes from
 * rangePicking. A tap on a day travels up through MonthGrid to pickDay, and nothing reaches the
 * caller until the button applies the choice. Days are "YYYY-MM-DD" strings throughout, so they
 * compare correctly as text.
 */
import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useBusinessDay } from '@/domain/branches/useBusinessDay';
import { useMinute } from '@/domain/live/clock/useMinute';
import { Button, PosBottomSheet, SheetFooter, Text, useAppColor } from '@/ui';
import type { Icon } from '@/ui/icon';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, space, withAlpha } from '@/ui/tokens';
import {
  applyTitle,
  daysOfMonth,
  isBetween,
  monthAfter,
  monthBefore,
  monthName,
  type PickedDays,
  pickDay,
  wholeDate,
} from './rangePicking';

/**
 * The initial days are read at mounting only; later changes to them do not alter an open sheet.
 */
type ReportDateRangeProps = {
  initialFrom?: string;
  initialTo?: string;
  onApply: (dateFrom: string, dateTo: string) => void;
  onClose: () => void;
};

/** Picks a first and a last day. Mount it for as long as it is open. */
export function ReportDateRange({
  initialFrom,
  initialTo,
  onApply,
  onClose,
}: ReportDateRangeProps) {
  const dayOf = useBusinessDay();
  // The business day, which need not be the calendar date of the device. It also decides whether
  // the button's title needs years.
  const today = dayOf(useMinute());
  // Any day can stand for its month: this starts as today and becomes the first of a month once
  // the arrows are used.
  const [month, setMonth] = useState(today);
  const [picked, setPicked] = useState<PickedDays>({ start: initialFrom, end: initialTo });
  // With a single day picked, end falls back to start, so applying gives a range of one day.
  // picked.end itself stays undefined, which lets the next tap still set the second end.
  const { start, end = start } = picked;

  function apply() {
    // The button is disabled without a start; this check also narrows both values to strings.
    if (!start || !end) return;
    onApply(start, end);
    onClose();
  }

  return (
    <PosBottomSheet
      visible
      title="Rango personalizado"
      onClose={onClose}
      footer={
        <SheetFooter>
          <Button title={applyTitle(picked, today)} disabled={!start} onPress={apply} />
        </SheetFooter>
      }
    >
      <View style={styles.month}>
        <MonthButton
          icon={ChevronLeft}
          label="Mes anterior"
          onPress={() => setMonth(monthBefore(month))}
        />
        <Text aria-live="polite" style={styles.monthName}>
          {`${monthName(month)} ${month.slice(0, 4)}`}
        </Text>
        <MonthButton
          icon={ChevronRight}
          label="Mes siguiente"
          onPress={() => setMonth(monthAfter(month))}
        />
      </View>
      <MonthGrid
        month={month}
        picked={picked}
        onPick={(day) => setPicked((before) => pickDay(before, day))}
      />
    </PosBottomSheet>
  );
}

type MonthButtonProps = { icon: Icon; label: string; onPress: () => void };

/**
 * The icon is renamed because JSX takes a lower-case tag for a built-in element, not for a
 * variable.
 */
const MonthButton = ({ icon: Glyph, label, onPress }: MonthButtonProps) => (
  <Pressable role="button" aria-label={label} onPress={onPress} style={styles.monthButton}>
    <Glyph size={20} color={colors.text} />
  </Pressable>
);

type MonthGridProps = { month: string; picked: PickedDays; onPick: (day: string) => void };

function MonthGrid({ month, picked, onPick }: MonthGridProps) {
  // The gap is the number of blank cells before day 1. March 2025 begins on a Saturday, so five
  // blanks (Monday to Friday) push it into the sixth column.
  const { gap, days } = daysOfMonth(month);
  return (
    <View style={styles.grid}>
      {WEEKDAYS.map(([key, letter]) => (
        <View key={key} aria-hidden style={styles.head}>
          <Text variant="caption" tone="faint">
            {letter}
          </Text>
        </View>
      ))}
      {WEEKDAYS.slice(0, gap).map(([key]) => (
        <View key={`gap ${key}`} style={styles.cell} />
      ))}
      {days.map((day) => (
        <Day key={day} day={day} picked={picked} onPick={onPick} />
      ))}
    </View>
  );
}

type DayProps = { day: string; picked: PickedDays; onPick: (day: string) => void };

function Day({ day, picked, onPick }: DayProps) {
  const color = useAppColor();
  // The ends get a solid circle. isBetween leaves both ends out, so the faint band covers just the
  // days inside the range.
  const isPicked = day === picked.start || day === picked.end;
  return (
    <Pressable
      role="button"
      aria-label={wholeDate(day)}
      aria-selected={isPicked}
      aria-pressed={isPicked}
      onPress={() => onPick(day)}
      style={[styles.cell, isBetween(picked, day) && { backgroundColor: withAlpha(color, 0.16) }]}
    >
      <View style={[styles.day, isPicked && { backgroundColor: color }]}>
        <Text style={isPicked && styles.pickedDay}>{Number(day.slice(8))}</Text>
      </View>
    </Pressable>
  );
}

/**
 * Starts on Monday, as the gap from daysOfMonth assumes. The separate keys are needed because the
 * letter M stands for two days.
 */
const WEEKDAYS = [
  ['mon', 'L'],
  ['tue', 'M'],
  ['wed', 'M'],
  ['thu', 'J'],
  ['fri', 'V'],
  ['sat', 'S'],
  ['sun', 'D'],
] as const;

/**
 * A seventh of the width, so that the wrapping row breaks after seven cells and days stay under
 * their weekday.
 */
const COLUMN = `${100 / 7}%` as const;

const styles = StyleSheet.create({
  month: { flexDirection: 'row', alignItems: 'center' },
  monthName: { flex: 1, textAlign: 'center', fontWeight: font.weight.bold },
  monthButton: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  // As high as the longest month: nothing below it moves.
  grid: { flexDirection: 'row', flexWrap: 'wrap', alignContent: 'flex-start', minHeight: 280 },
  head: { width: COLUMN, alignItems: 'center', paddingBottom: space.xs },
  cell: { width: COLUMN, height: 42, alignItems: 'center', justifyContent: 'center' },
  day: {
    width: 38,
    height: 38,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 19,
  },
  pickedDay: { color: colors.onAccent, fontWeight: font.weight.bold },
});

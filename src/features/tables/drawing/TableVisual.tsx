/*
 * Draws one table from its data alone, without state or presses; `TableShape` wraps it for those.
 * The seats decide the chairs on each side and, through them, the width of the body, while the
 * look of the table gives one colour that chairs, body, count and status note share at different
 * strengths. The reservation note keeps the colour of reserved tables whatever the state of this
 * one.
 */
import { StyleSheet, View } from 'react-native';
import { shortTableCode } from '@/domain/room/tables/shortTableCode';
import { TABLE_STATUS, tableLook, tableStatusText } from '@/domain/room/tables/tableStatus';
import type { DiningTable } from '@/domain/room/tables/types';
import { Text } from '@/ui';
import { font, withAlpha } from '@/ui/tokens';
import { chairsOf } from './chairsOf';
import { OpenCount } from './OpenCount';

/**
 * `TableShape` takes the same props and passes them on, so a field added here becomes one of its
 * own too.
 */
export type TableVisualProps = {
  table: DiningTable;
  /**
   * At zero no badge is drawn.
   */
  openCount: number;
  /** Time and name of its next reservation. */
  reservationHint?: string;
};

/**
 * In characters, with the joiners counted: "1 + 2" has 5 and stays large, "10 + 2" has 6 and gets
 * the small type on up to two lines.
 */
const LONG_CODE = 5;

/** A table seen from above, with its chairs. */
export function TableVisual({ table, openCount, reservationHint }: TableVisualProps) {
  const { color, icon: Icon } = tableLook(table);
  // The table's own code comes first, then those joined to it, each shortened before the length is
  // measured.
  const code = [table.code, ...(table.joinedCodes ?? [])].map(shortTableCode).join(' + ');
  const isLong = code.length > LONG_CODE;
  // The drawing stops at 16 chairs but the caption shows the real number: 20 seats give 5, 5, 3
  // and 3 chairs over "20p".
  const chairs = chairsOf(table.seats);
  // Follows the longer row of chairs within 80 and 96. Three chairs give 20 * 3 + 20 = 80, and
  // four would give 100, cut to 96. Five still fit, as they take 5 * 13 + 4 * 4 = 81.
  const width = Math.min(96, Math.max(80, 20 * Math.max(chairs.top, chairs.bottom, 2) + 20));
  return (
    <View style={styles.visual}>
      <Chairs count={chairs.top} color={color} />
      <View style={styles.middle}>
        <Chairs count={chairs.left} color={color} isStacked />
        <View
          style={[
            styles.body,
            { width, backgroundColor: withAlpha(color, 0.13), borderColor: withAlpha(color, 0.6) },
          ]}
        >
          <View style={styles.name}>
            <Icon size={14} color={color} />
            <Text numberOfLines={isLong ? 2 : 1} style={[styles.code, isLong && styles.longCode]}>
              {code}
            </Text>
          </View>
          <Text variant="caption" tone="faint">
            {`${table.seats}p`}
          </Text>
          {openCount > 0 ? <OpenCount count={openCount} color={color} overhang={8} /> : null}
        </View>
        <Chairs count={chairs.right} color={color} isStacked />
      </View>
      <Chairs count={chairs.bottom} color={color} />
      <View style={styles.notes}>
        <Text numberOfLines={1} style={[styles.note, { color }]}>
          {tableStatusText(table)}
        </Text>
        {reservationHint ? (
          <Text numberOfLines={1} style={[styles.note, { color: TABLE_STATUS.RESERVED.color }]}>
            {reservationHint}
          </Text>
        ) : null}
      </View>
    </View>
  );
}

type ChairsProps = { count: number; color: string; isStacked?: boolean };

/**
 * A count of 0 leaves an empty view. Stacked chairs swap width and height, so that those at the
 * sides look turned towards the table.
 */
const Chairs = ({ count, color, isStacked }: ChairsProps) => (
  <View style={isStacked ? styles.column : styles.row}>
    {Array.from({ length: count }, (_chair, index) => (
      <View
        // biome-ignore lint/suspicious/noArrayIndexKey: one chair is like another.
        key={index}
        style={[
          isStacked ? styles.sideChair : styles.chair,
          { backgroundColor: withAlpha(color, 0.33) },
        ]}
      />
    ))}
  </View>
);

/**
 * The notes keep 28 in height, which is two lines of 14, so a second note doesn't make the drawing
 * taller.
 */
const styles = StyleSheet.create({
  // Low enough, with both notes, for the rows in which the floor plan puts tables.
  visual: { maxWidth: '100%', alignItems: 'center', gap: 2 },
  middle: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  row: { flexDirection: 'row', gap: 4 },
  column: { gap: 4 },
  chair: { width: 13, height: 15, borderRadius: 4 },
  sideChair: { width: 15, height: 13, borderRadius: 4 },
  body: {
    minHeight: 60,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 4,
    borderRadius: 14,
    borderWidth: 1.5,
  },
  // A reservation is known later than its table, and would move those below.
  notes: { minHeight: 28, maxWidth: '100%', alignItems: 'center', paddingHorizontal: 4 },
  note: { fontSize: 12, lineHeight: 14 },
  name: { maxWidth: '100%', flexDirection: 'row', alignItems: 'center', gap: 4 },
  code: { flexShrink: 1, fontWeight: font.weight.black },
  longCode: { fontSize: 12, lineHeight: 14 },
});

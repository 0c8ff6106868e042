/*
 * Draws values by weekday and hour as a grid of 7 by 24 cells that grow stronger in colour with
 * the value. The data may leave out slots; they are drawn as empty. The names of the days stay in
 * place while the hours scroll sideways, starting at the liveliest stretch. Each layout tells the
 * caller whether the whole day fits. Screen readers get the map as one image, described by its
 * busiest hour.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { Text, useAppColor } from '@/ui';
import { useSidewaysScroll } from '@/ui/chips/useSidewaysScroll';
import { colors, font, space, withAlpha } from '@/ui/tokens';
import { type HeatmapDatum, heatmapPeak, liveliestStart } from './chartMath';

const CELL = 22;
const GAP = 3;
const LABEL_WIDTH = 34;
/**
 * Eleven columns with the gaps between them take 11 * 25 - 3 = 272 units.
 */
const HOURS_ON_PHONE = 11;

const HOURS = Array.from({ length: 24 }, (_, hour) => hour);
/**
 * 24 * 25 - 3 = 597, as no gap follows the last column.
 */
const HOURS_WIDTH = HOURS.length * (CELL + GAP) - GAP;

/** From Monday on; `dow` is 0 on Sundays. */
const WEEK = [
  { dow: 1, short: 'Lun', name: 'lunes' },
  { dow: 2, short: 'Mar', name: 'martes' },
  { dow: 3, short: 'Mié', name: 'miércoles' },
  { dow: 4, short: 'Jue', name: 'jueves' },
  { dow: 5, short: 'Vie', name: 'viernes' },
  { dow: 6, short: 'Sáb', name: 'sábado' },
  { dow: 0, short: 'Dom', name: 'domingo' },
] as const;

const twoDigits = (hour: number) => String(hour).padStart(2, '0');

/**
 * One number for a day and an hour, used as the key of a cell: dow 2 at 13 gives 2 * 24 + 13 = 61.
 * It is unique only while hour stays within 0 to 23.
 */
const slotOf = ({ dow, hour }: Pick<HeatmapDatum, 'dow' | 'hour'>) => dow * 24 + hour;

type HeatmapViewProps = {
  data: readonly HeatmapDatum[];
  /** What is drawn strongest. */
  peak: number;
  valueFormatter: (value: number) => string;
  /**
   * Called on each layout of the scrolling part, with true from a width of HOURS_WIDTH on.
   */
  onFit: (areAllInSight: boolean) => void;
};

export function HeatmapView({ data, peak, valueFormatter, onFit }: HeatmapViewProps) {
  const color = useAppColor();
  const scrollView = useSidewaysScroll();
  // Looked up once per cell instead of searching the data 168 times. If two entries share a slot,
  // the later one counts.
  const values = new Map(data.map((datum) => [slotOf(datum), datum.value]));
  // Taken from the data, while the scale follows the peak prop. It is undefined when no value is
  // above 0, and then no cell gets the outline.
  const busiest = heatmapPeak(data);
  // Keeps the division below from running into a peak of 0.
  const scale = peak > 0 ? peak : 1;
  // Even the smallest positive value gets an opacity above 0.12, so it differs from an empty cell.
  // With a peak of 10, a value of 5 gives 0.12 + 0.88 * 0.5 = 0.56. Values are expected not to
  // exceed the peak, since the opacity would then pass 1.
  const fillOf = (value: number) =>
    value > 0 ? withAlpha(color, 0.12 + 0.88 * (value / scale)) : colors.surfaceAlt;

  /** A phone has room for half a day only. */
  function showLiveliestHours() {
    // The jump waits for the content to have a size, as there is nothing to scroll before. A start
    // at 12 puts x at 12 * 25 = 300, the left edge of that column.
    const first = liveliestStart(data, HOURS_ON_PHONE);
    scrollView.current?.scrollTo({ x: first * (CELL + GAP), animated: false });
  }

  return (
    <View
      accessible
      role="img"
      aria-label={`Mapa de calor de actividad por día y hora. Mayor actividad ${wordsOf(busiest, valueFormatter)}.`}
      style={styles.map}
    >
      <View style={styles.row}>
        <View style={styles.rows}>
          <View style={styles.hour} />
          {WEEK.map(({ dow, short }) => (
            <Text key={dow} tone="muted" style={styles.day}>
              {short}
            </Text>
          ))}
        </View>
        <ScrollView
          ref={scrollView}
          horizontal
          showsHorizontalScrollIndicator={false}
          onContentSizeChange={showLiveliestHours}
          onLayout={({ nativeEvent }) => onFit(nativeEvent.layout.width >= HOURS_WIDTH)}
        >
          <View style={styles.rows}>
            <View style={styles.row}>
              {HOURS.map((hour) => (
                <Text key={hour} tone="faint" style={styles.hour}>
                  {hour % 3 === 0 ? twoDigits(hour) : ''}
                </Text>
              ))}
            </View>
            {WEEK.map(({ dow }) => (
              <View key={dow} style={styles.row}>
                {HOURS.map((hour) => {
                  // Goes by dow and not by the position in the grid, because the week starts on
                  // Monday here while Sunday, the last row, has slots 0 to 23.
                  const slot = slotOf({ dow, hour });
                  return (
                    <View
                      key={hour}
                      style={[
                        styles.cell,
                        { backgroundColor: fillOf(values.get(slot) ?? 0) },
                        busiest && slotOf(busiest) === slot && styles.busiest,
                      ]}
                    />
                  );
                })}
              </View>
            ))}
          </View>
        </ScrollView>
      </View>
      <View style={styles.legend}>
        <Text tone="faint" style={styles.small}>
          Menos
        </Text>
        {[0.12, 0.4, 0.7, 1].map((alpha) => (
          <View key={alpha} style={[styles.swatch, { backgroundColor: withAlpha(color, alpha) }]} />
        ))}
        <Text tone="faint" style={styles.small}>
          {`Más · pico ${valueFormatter(peak)}`}
        </Text>
      </View>
    </View>
  );
}

/**
 * Has a phrase of its own for a map without activity, so the label never names a day that isn't
 * there.
 */
function wordsOf(busiest: HeatmapDatum | undefined, valueFormatter: (value: number) => string) {
  if (!busiest) return 'sin actividad registrada';
  const day = WEEK.find(({ dow }) => dow === busiest.dow)?.name;
  return `el ${day} a las ${twoDigits(busiest.hour)} horas con ${valueFormatter(busiest.value)}`;
}

/**
 * Cells and gaps must keep to CELL and GAP, since the scroll position and HOURS_WIDTH are
 * calculated from them. The blank above the days uses the style of the hours, which lines the
 * names up with their rows.
 */
const styles = StyleSheet.create({
  map: { gap: space.md },
  rows: { gap: GAP },
  row: { flexDirection: 'row', gap: GAP },
  day: { width: LABEL_WIDTH, height: CELL, lineHeight: CELL, fontSize: font.size.xs },
  hour: { width: CELL, height: 14, lineHeight: 14, fontSize: 10, textAlign: 'center' },
  cell: { width: CELL, height: CELL, borderRadius: 6 },
  busiest: { borderWidth: 1.5, borderColor: 'rgba(255,255,255,0.85)' },
  legend: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: GAP,
    paddingLeft: LABEL_WIDTH + GAP,
  },
  small: { fontSize: font.size.xs },
  swatch: { width: CELL, height: 8, borderRadius: 4 },
});

import { StyleSheet, View } from 'react-native';
import { tabularNums } from '../card/cardStyles';
import { useBreakpoint } from '../layout/useBreakpoint';
import { FittingText } from '../text/FittingText';
import { Text } from '../text/Text';
import { useKeptClear } from '../toast/keptClear';
import { font } from '../tokens';
import { Marquee } from './Marquee';
import { HEADER_TEXT_CAP } from './sheetTokens';

/** In letters. Two lines of a longer title need a smaller type. */
const LONG_TITLE = 40;

export type SheetTitlesProps = {
  title?: string;
  description?: string;
  /** What people say aloud while the sheet is open, such as a sum. The rest makes room for it. */
  figure?: string;
};

export function SheetTitles({ title, description, figure }: SheetTitlesProps) {
  const { isShort, isLow } = useBreakpoint();
  // On a turned phone, a notice that makes room for it slides over the ways to pay; the button tells the sum, too.
  const clear = useKeptClear(figure !== undefined && !isLow, 'sum');
  if (figure !== undefined) {
    return (
      <View
        ref={clear}
        style={[styles.titles, isShort ? styles.aboveFigure : styles.aboveLargeFigure]}
      >
        <View role="heading" aria-level={1}>
          <Marquee
            text={[title, description].filter(Boolean).join(' · ')}
            style={styles.description}
          />
        </View>
        <FittingText
          aria-live="polite"
          maxFontSizeMultiplier={1}
          style={[styles.figure, !isShort && styles.largeFigure, tabularNums]}
        >
          {figure}
        </FittingText>
      </View>
    );
  }
  return (
    <View style={styles.titles}>
      {title ? (
        <Text
          role="heading"
          aria-level={1}
          numberOfLines={description ? 1 : 2}
          maxFontSizeMultiplier={HEADER_TEXT_CAP}
          style={[styles.title, !description && title.length > LONG_TITLE && styles.longTitle]}
        >
          {title}
        </Text>
      ) : null}
      {description ? <Marquee text={description} style={styles.description} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  titles: {
    position: 'absolute',
    top: 12,
    left: 60,
    right: 60,
    height: 44,
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  aboveFigure: { top: 17, height: 46 },
  aboveLargeFigure: { top: 18, height: 62 },
  title: { fontSize: font.size.md, fontWeight: font.weight.black, textAlign: 'center' },
  longTitle: { fontSize: font.size.xs },
  description: { fontSize: font.size.xs },
  figure: { fontSize: 30, lineHeight: 32, fontWeight: font.weight.black, textAlign: 'center' },
  largeFigure: { fontSize: 44, lineHeight: 46 },
});

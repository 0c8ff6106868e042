import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import { memo } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { KdsItem } from '@/domain/kitchen/screens/types';
import { partsText } from '@/domain/orders/comboParts';
import { wishesText } from '@/domain/orders/dishWishes';
import { LongNote } from '@/domain/orders/LongNote';
import { offlineMarkOf, withoutOfflineMark } from '@/domain/orders/offlineMark';
import { Text, tabularNums } from '@/ui';
import { colors, font, radius, space } from '@/ui/tokens';
import { STATUS_COLOR, statusLabel } from '../status/itemStatus';
import { ItemAction } from './ItemAction';
import { amountText, componentNames, optionTexts } from './lineTexts';
import { SoldOffline } from './SoldOffline';

type KdsItemRowProps = {
  item: KdsItem;
  screenId: string;
  /** The ticket itself tells how late it came, for all its dishes. */
  isMarkedAbove: boolean;
  width: number;
};

export const KdsItemRow = memo(function KdsItemRow({
  item,
  screenId,
  isMarkedAbove,
  width,
}: KdsItemRowProps) {
  const { productNameSnapshot, variantNameSnapshot, kdsStatus } = item;
  const note = withoutOfflineMark(wishesText(item));
  const mark = isMarkedAbove ? null : offlineMarkOf(item.notes);
  const color = STATUS_COLOR[kdsStatus];
  const { leftOut, chosen } = optionTexts(item);
  const { fontScale } = useWindowDimensions();
  const hasLeftOut = leftOut.length > 0;
  const wishes = (
    <>
      {chosen ? <Text style={styles.detail}>{chosen}</Text> : null}
      {item.components.length > 0 ? (
        <Text aria-label={`Incluye: ${componentNames(item)}`} style={styles.detail}>
          {partsText(item.components)}
        </Text>
      ) : null}
    </>
  );
  const status = (
    <Text variant="caption" style={{ color }}>
      {statusLabel(kdsStatus)}
    </Text>
  );
  const isShort = !hasLeftOut && !note && !mark;
  const nameWidth = wordWidth(productNameSnapshot, fontScale);
  const action = <ItemAction item={item} screenId={screenId} />;
  // Between a dish and its note, somebody would start it before reading that.
  const isActionLast = !isShort && nameWidth > width - BESIDE_NAME * fontScale;
  return (
    <View style={styles.row}>
      <View style={[styles.bar, { backgroundColor: color }]} />
      <View style={styles.line}>
        <View style={styles.head}>
          <Text style={styles.quantity}>{amountText(item)}</Text>
          <View style={[styles.texts, { minWidth: nameWidth }]}>
            <Text style={styles.name}>{productNameSnapshot}</Text>
            {variantNameSnapshot ? <Text style={styles.detail}>{variantNameSnapshot}</Text> : null}
            {hasLeftOut ? null : wishes}
            {isShort ? status : null}
          </View>
          {isActionLast ? null : action}
        </View>
        {hasLeftOut ? (
          <View style={styles.leftOut}>
            {leftOut.map((text) => (
              <Text key={text} style={styles.removal}>
                {text}
              </Text>
            ))}
          </View>
        ) : null}
        {hasLeftOut ? wishes : null}
        {note ? (
          <View accessible aria-label={`Nota: ${note}`} style={styles.note}>
            <TriangleAlert size={18} color={colors.warning} style={styles.noteIcon} />
            <View style={styles.noteTexts}>
              <LongNote label="Nota: " note={note} style={styles.noteText} />
            </View>
          </View>
        ) : null}
        {mark ? <SoldOffline mark={mark} /> : null}
        {isShort ? null : (
          <View style={styles.end}>
            {status}
            {isActionLast ? action : null}
          </View>
        )}
      </View>
    </View>
  );
});

/** Read from two metres away. */
const NAME_SIZE = 22;
const DETAIL_SIZE = 18;
/** What the quantity, the button and the gaps take of a line. */
const BESIDE_NAME = 160;
/** What the narrowest ticket has room for. */
const MAX_WORD_WIDTH = 180;

/** About what the longest word takes. A button that leaves less room goes below, or the word would break. */
function wordWidth(name: string, fontScale: number) {
  const letters = Math.max(...name.split(' ').map(({ length }) => length));
  return Math.min(MAX_WORD_WIDTH, letters * 0.58 * NAME_SIZE * fontScale);
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.sm },
  bar: { width: 4, borderRadius: 2 },
  // Notes and removals have the whole width under the button.
  line: { flex: 1, gap: space.xs },
  head: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'flex-start',
    justifyContent: 'flex-end',
    gap: space.sm,
  },
  quantity: {
    ...tabularNums,
    // A weight may leave the name no room beside it.
    marginRight: 'auto',
    fontSize: NAME_SIZE,
    fontWeight: font.weight.black,
  },
  texts: { flex: 1, gap: 2 },
  name: { fontSize: NAME_SIZE, fontWeight: font.weight.bold },
  detail: { fontSize: DETAIL_SIZE, fontWeight: font.weight.medium },
  leftOut: { flexDirection: 'row', flexWrap: 'wrap', gap: space.xs },
  // As on the kitchen's tickets, the other way round than everything else: it may be an allergy.
  removal: {
    paddingHorizontal: space.sm,
    paddingVertical: 2,
    borderRadius: radius.sm,
    backgroundColor: colors.text,
    color: colors.bg,
    fontSize: NAME_SIZE,
    fontWeight: font.weight.black,
    textTransform: 'uppercase',
  },
  note: { flexDirection: 'row', gap: space.xs },
  noteIcon: { marginTop: 3 },
  noteTexts: { flex: 1 },
  end: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  noteText: {
    fontSize: DETAIL_SIZE,
    fontWeight: font.weight.bold,
    color: colors.warning,
  },
});

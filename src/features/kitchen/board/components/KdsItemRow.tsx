import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import { memo } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { hapticTap } from '@/core/haptics/haptics';
import { useCan } from '@/core/permissions/grants';
import type { KdsItem } from '@/domain/kitchen/screens/types';
import { partsText } from '@/domain/orders/comboParts';
import { LongNote } from '@/domain/orders/LongNote';
import { confirmDestructive, Text, tabularNums } from '@/ui';
import { colors, font, radius, space } from '@/ui/tokens';
import { advanceColor, resolveItemAction, STATUS_COLOR, statusLabel } from '../status/itemStatus';
import { useMarkReady } from '../status/useMarkReady';
import { amountText, componentNames, optionTexts } from './lineTexts';
import { StatusButton } from './StatusButton';
import { useChangedUnderFinger } from './useChangedUnderFinger';

type KdsItemRowProps = { item: KdsItem; screenId: string };

export const KdsItemRow = memo(function KdsItemRow({ item, screenId }: KdsItemRowProps) {
  const { productNameSnapshot, variantNameSnapshot, notes, kdsStatus } = item;
  const color = STATUS_COLOR[kdsStatus];
  const { leftOut, chosen } = optionTexts(item);
  const { fontScale } = useWindowDimensions();
  return (
    <View style={styles.row}>
      <View style={[styles.bar, { backgroundColor: color }]} />
      <View style={styles.line}>
        <View style={styles.head}>
          <Text style={styles.quantity}>{amountText(item)}</Text>
          <View style={[styles.texts, { minWidth: wordWidth(productNameSnapshot, fontScale) }]}>
            <Text style={styles.name}>{productNameSnapshot}</Text>
            {variantNameSnapshot ? <Text style={styles.detail}>{variantNameSnapshot}</Text> : null}
            <Text variant="caption" style={{ color }}>
              {statusLabel(kdsStatus)}
            </Text>
          </View>
          <ItemAction item={item} screenId={screenId} />
        </View>
        {leftOut.length > 0 ? (
          <View style={styles.leftOut}>
            {leftOut.map((text) => (
              <Text key={text} style={styles.removal}>
                {text}
              </Text>
            ))}
          </View>
        ) : null}
        {chosen ? <Text style={styles.detail}>{chosen}</Text> : null}
        {item.components.length > 0 ? (
          <Text aria-label={`Incluye: ${componentNames(item)}`} style={styles.detail}>
            {partsText(item.components)}
          </Text>
        ) : null}
        {notes ? (
          <View accessible aria-label={`Nota: ${notes}`} style={styles.note}>
            <TriangleAlert size={18} color={colors.warning} style={styles.noteIcon} />
            <View style={styles.noteTexts}>
              <LongNote label="Nota: " note={notes} style={styles.noteText} />
            </View>
          </View>
        ) : null}
      </View>
    </View>
  );
});

/** The danger colour, light enough to be read on a finished ticket, which is dimmed. */
const DIMMED_DANGER = '#FF9A9A';

function ItemAction({ item, screenId }: KdsItemRowProps) {
  const { advance, recall, isPending } = useMarkReady(screenId);
  const hasNewStep = useChangedUnderFinger(item.kdsStatus);
  const action = resolveItemAction(item.kdsStatus, useCan('KDS_MARK_READY'));
  const product = item.productNameSnapshot;
  if (!action) return null;
  if (action.kind === 'recall') {
    return (
      <StatusButton
        title={action.label}
        label={`Volver a preparar ${product}`}
        color={DIMMED_DANGER}
        busy={isPending}
        disabled={hasNewStep}
        onPress={() =>
          confirmDestructive({
            title: `¿Rehacer ${product}?`,
            message:
              'Vuelve a la cola de cocina y deja de figurar como listo, también en la pantalla de retiro.',
            confirmLabel: 'Rehacer',
            onConfirm: () => recall(item),
          })
        }
      />
    );
  }
  return (
    <StatusButton
      title={action.label}
      label={`${action.label}: ${item.quantity} ${product}`}
      color={advanceColor(item.kdsStatus)}
      busy={isPending}
      disabled={hasNewStep}
      onPress={() => {
        hapticTap();
        advance(item);
      }}
    />
  );
}

/** Read from two metres away. */
const NAME_SIZE = 22;
const DETAIL_SIZE = 18;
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
  quantity: { ...tabularNums, fontSize: NAME_SIZE, fontWeight: font.weight.black },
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
  noteText: {
    fontSize: DETAIL_SIZE,
    fontWeight: font.weight.bold,
    color: colors.warning,
  },
});

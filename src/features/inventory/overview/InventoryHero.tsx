/*
 * Draws the card at the top of the overview: the value of the stock, how much is counted and
 * whether something needs reordering. The number below the minimum decides colour, icon and
 * message together. The same face is then wrapped in a button if there is an onPress, or in a
 * plain accessible summary if there is none.
 */
import { LinearGradient } from 'expo-linear-gradient';
import ArrowRight from 'lucide-react-native/icons/arrow-right';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { formatQuantity } from '@/core/text/quantity';
import { IconTile, PressableScale, Text, tabularNums } from '@/ui';
import { FittingText } from '@/ui/text/FittingText';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { type Counted, reorderMessage } from './reorderMessage';

type InventoryHeroProps = {
  /** Of all that is in stock, in pesos. */
  value: string;
  totalItems: number;
  /**
   * Picks the Spanish noun and, through LOADED, the gender of its participle.
   */
  counted: Counted;
  belowReorder: number;
  /**
   * Left out, the card has no arrow and can't be pressed.
   */
  onPress?: () => void;
};

export function InventoryHero({
  value,
  totalItems,
  counted,
  belowReorder,
  onPress,
}: InventoryHeroProps) {
  // Zero or less counts as fine, the same limit that reorderMessage uses, so colour and text
  // agree.
  const isAlert = belowReorder > 0;
  const color = isAlert ? colors.warning : colors.success;
  const message = reorderMessage(belowReorder, counted);
  // Goes on both noun and participle: 1 gives '1 ingrediente cargado', 3 gives '3 ingredientes
  // cargados', and 0 takes the plural too.
  const plural = totalItems === 1 ? '' : 's';
  const total = `${formatQuantity(totalItems)} ${counted}${plural}`;
  // The label of the whole card for screen readers. Both wrappers use it, and the button adds
  // where a press leads.
  const name = `Valor del stock ${formatCLP(value)}. ${total}. ${message}`;
  const face = (
    <LinearGradient
      colors={[withAlpha(color, 0.26), withAlpha(color, 0.08), withAlpha(color, 0)]}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 1 }}
      style={styles.face}
    >
      <View style={styles.line}>
        <Text variant="caption" tone="muted" style={styles.grow}>
          Valor del stock
        </Text>
        {onPress ? <ArrowRight size={18} color={colors.textMuted} /> : null}
      </View>
      <FittingText minimumFontScale={0.5} style={[styles.value, tabularNums]}>
        {formatCLP(value)}
      </FittingText>
      <View style={styles.line}>
        <IconTile icon={isAlert ? TriangleAlert : CircleCheck} tint={color} size={36} />
        <View style={styles.grow}>
          <Text style={[styles.message, { color }]}>{message}</Text>
          <Text variant="caption" tone="muted">
            {`${total} ${LOADED[counted]}${plural}`}
          </Text>
        </View>
      </View>
    </LinearGradient>
  );
  if (!onPress) {
    return (
      <View accessible accessibilityRole="summary" aria-label={name} style={styles.card}>
        {face}
      </View>
    );
  }
  return (
    <PressableScale
      role="button"
      aria-label={`${name}. Ver qué reponer`}
      onPress={onPress}
      style={styles.card}
    >
      {face}
    </PressableScale>
  );
}

/**
 * The participle has to agree with its noun: ingrediente is masculine, variante feminine. Another
 * kind of Counted needs an entry here, and both words must form their plural with a plain s.
 */
const LOADED = { ingrediente: 'cargado', variante: 'cargada' } as const;

const styles = StyleSheet.create({
  card: { borderRadius: radius.lg, overflow: 'hidden', backgroundColor: colors.surface },
  face: { gap: space.sm, padding: space.lg },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  grow: { flex: 1, minWidth: 0 },
  value: { fontSize: font.size.xxl, lineHeight: 42, fontWeight: font.weight.black },
  message: { fontWeight: font.weight.bold },
});

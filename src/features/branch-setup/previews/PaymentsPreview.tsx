/*
 * Pictures the accepted payment methods as a wrapping row of ticked chips under a drawing of cash
 * and card. The names come in from the caller, already filtered, and an empty list shows a prompt
 * to choose instead.
 */
import Banknote from 'lucide-react-native/icons/banknote';
import Check from 'lucide-react-native/icons/check';
import CreditCard from 'lucide-react-native/icons/credit-card';
import { StyleSheet, View } from 'react-native';
import { Text, useAppColor } from '@/ui';
import { radius, space, withAlpha } from '@/ui/tokens';
import { PreviewCard, PreviewRow, PreviewTile } from './PreviewCard';

/**
 * Names are shown in the order given and may repeat, so they can't serve as keys. The position is
 * enough because a chip is drawn entirely from its name and the app colour.
 */
export function PaymentsPreview({ names }: { names: readonly string[] }) {
  const appColor = useAppColor();
  return (
    <PreviewCard>
      <PreviewRow
        drawing={
          <>
            <PreviewTile icon={Banknote} turn={-6} />
            <PreviewTile icon={CreditCard} turn={6} />
          </>
        }
        caption="A cada cliente, una forma de pagar."
      />
      {names.length > 0 ? (
        <View style={styles.chips}>
          {names.map((name, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: two methods may have one name
            <View key={index} style={[styles.chip, { backgroundColor: withAlpha(appColor, 0.14) }]}>
              <Check size={14} color={appColor} />
              <Text variant="caption" numberOfLines={1} style={styles.name}>
                {name}
              </Text>
            </View>
          ))}
        </View>
      ) : (
        <Text variant="caption" tone="muted">
          Elegí los medios que vas a aceptar.
        </Text>
      )}
    </PreviewCard>
  );
}

/**
 * A chip can grow to the full row at most, and its name may shrink within it, so a long name is
 * cut to one line instead of pushing out the tick.
 */
const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  chip: {
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: radius.pill,
  },
  name: { flexShrink: 1 },
});

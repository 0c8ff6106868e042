/*
 * Draws the "+N más" tile that ends a section's list, with the same box and minimum width as the
 * order tiles beside it.
 */
import { StyleSheet, View } from 'react-native';
import { Text, tabularNums } from '@/ui';
import { colors, font, withAlpha } from '@/ui/tokens';
import { typeOf, useTypeSizes } from '../useTypeSizes';
import { tileStyles } from './tileStyles';

/** Stands for the orders that have no tile of their own. */
export function MoreTile({ count, width }: { count: number; width: number }) {
  const { age } = useTypeSizes();
  return (
    <View
      accessible
      role="listitem"
      aria-label={`${count} pedidos más en preparación`}
      style={[tileStyles.tile, styles.tile, { minWidth: width }]}
    >
      <Text tone="muted" maxFontSizeMultiplier={1} style={styles.count}>
        {`+${count}`}
      </Text>
      <Text tone="muted" maxFontSizeMultiplier={1} style={typeOf(age)}>
        más
      </Text>
    </View>
  );
}

/**
 * The count keeps a size of 44 in any window, on a line of 44 + 6 = 50, while the word below it
 * takes the window's age size.
 */
const styles = StyleSheet.create({
  tile: {
    borderWidth: 1,
    borderColor: withAlpha(colors.text, 0.12),
    backgroundColor: withAlpha(colors.text, 0.05),
  },
  count: { ...tabularNums, ...typeOf(44), fontWeight: font.weight.black },
});

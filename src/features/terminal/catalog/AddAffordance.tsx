/*
 * Shows a short hint with an arrow on a product that can't be added with a single tap, worded by
 * the kind of dialog that it opens.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import type { Product } from '@/domain/catalog/products/types';
import { Text } from '@/ui';
import { colors } from '@/ui/tokens';
import { productAddKind } from '../productAddKind';

const TEXTS = { weight: 'Por peso', open: 'Precio', config: 'Elegir' };

/** What a tap will ask for. Nothing, where it asks for quantity and comment only. */
export function AddAffordance({ product }: { product: Product }) {
  const kind = productAddKind(product);
  // Leaving here means that TEXTS needs no entry for this kind. Below, variants go before the
  // kind: a weighed product with sizes reads 'Elegir opciones', not 'Por peso'.
  if (kind === 'quick') return null;
  return (
    <View style={styles.line}>
      <Text tone="muted" numberOfLines={2} style={styles.text}>
        {product.productType === 'VARIANTED' ? 'Elegir opciones' : TEXTS[kind]}
      </Text>
      <ChevronRight size={14} color={colors.textFaint} />
    </View>
  );
}

/**
 * The text shrinks and the arrow doesn't, so a long hint wraps within the width of its parent and
 * the arrow stays in view.
 */
const styles = StyleSheet.create({
  line: { maxWidth: '100%', flexDirection: 'row', alignItems: 'center', gap: 2 },
  text: { flexShrink: 1, fontSize: 12, textAlign: 'right' },
});

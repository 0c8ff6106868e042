import { View } from 'react-native';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import { Text } from '@/ui';
import { lineText } from './saleTexts';

type SaleLinesProps = {
  sale: OfflineSale;
  /** What the catalogue calls a product. */
  nameNow: (productId: string) => string | undefined;
  /** Whose it is, who sold it, how it was paid. */
  about: readonly string[];
};

/** What was sold, so that somebody could enter it again. */
export const SaleLines = ({ sale, nameNow, about }: SaleLinesProps) => (
  <View>
    {sale.lines.map((line, place) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the lines of a sale stay where they are
      <Text key={place} variant="caption">
        {lineText(line, nameNow(line.productId))}
      </Text>
    ))}
    {about.map((text) => (
      <Text key={text} variant="caption" tone="muted">
        {text}
      </Text>
    ))}
  </View>
);

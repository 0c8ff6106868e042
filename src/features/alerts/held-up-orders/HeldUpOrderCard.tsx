import { View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import { type WayOut, waysOutOf } from '@/domain/sales/offline-queue/decisions/waysOut';
import { Badge, Button, cardShadow, Text } from '@/ui';
import { colors } from '@/ui/tokens';
import { SaleLines } from '../SaleLines';
import { saleCard } from '../saleCard';
import { adviceFor, guestsText, takenText, wayOutTitle } from './heldUpTexts';

type HeldUpOrderCardProps = {
  sale: OfflineSale;
  /** What the catalogue calls a product. */
  nameNow: (productId: string) => string | undefined;
  disabled: boolean;
  /** Who decides about it, or where, if not whoever looks at it here. */
  leftTo: string | null;
  onTake: (way: WayOut) => void;
  onCancel: () => void;
};

/** An order whose guests wait in vain: whose it is, what it costs, what keeps it, and what can be done. */
export function HeldUpOrderCard({
  sale,
  nameNow,
  disabled,
  leftTo,
  onTake,
  onCancel,
}: HeldUpOrderCardProps) {
  const advice = leftTo ?? adviceFor(sale);
  const [first, ...others] = leftTo === null ? waysOutOf(sale.obstacle) : [];
  // Whoever presses the green button without reading must not put it on other guests' bill.
  const isAnyAsLikely = sale.obstacle === 'account';
  const button = (way: WayOut, variant: 'primary' | 'secondary') => (
    <Button
      title={wayOutTitle(way, sale)}
      variant={variant}
      size="md"
      disabled={disabled}
      onPress={() => onTake(way)}
    />
  );
  return (
    <View style={[saleCard.card, cardShadow]}>
      <View style={saleCard.row}>
        <View style={saleCard.grows}>
          <Text variant="subtitle">{guestsText(sale)}</Text>
          <Text variant="caption" tone="faint">
            {`${formatCLP(sale.unpaid ?? 0)} sin cobrar`}
          </Text>
        </View>
        {sale.paper === 'all' ? (
          <Badge label="Salió en papel" color={colors.warning} />
        ) : (
          <Badge label="No salió" color={colors.danger} />
        )}
      </View>
      <SaleLines sale={sale} nameNow={nameNow} about={[takenText(sale)]} />
      <Text variant="caption" tone="danger">
        {sale.error}
      </Text>
      {advice ? (
        <Text variant="caption" tone="muted">
          {advice}
        </Text>
      ) : null}
      {first ? button(first, isAnyAsLikely ? 'secondary' : 'primary') : null}
      {others.length > 0 ? (
        <View style={saleCard.row}>
          {others.map((way) => (
            <View key={way} style={saleCard.grows}>
              {button(way, 'secondary')}
            </View>
          ))}
        </View>
      ) : null}
      {leftTo === null ? (
        <Button
          title="Cancelar pedido"
          variant="dangerText"
          size="md"
          disabled={disabled}
          onPress={onCancel}
        />
      ) : null}
    </View>
  );
}

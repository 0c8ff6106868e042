/*
 * Shows the customer's label from the order store, or an invitation to add one, and leaves opening
 * the picker to the caller. A missing label also mutes the icon and changes what a screen reader
 * announces.
 */
import UserRound from 'lucide-react-native/icons/user-round';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { Card, IconRow, Text, useAppColor } from '@/ui';
import { colors, space } from '@/ui/tokens';

export function CustomerRow({ onPress }: { onPress: () => void }) {
  const appColor = useAppColor();
  const label = useActiveOrderStore((cart) => cart.customerLabel);
  return (
    <Card style={{ paddingVertical: space.xs }}>
      <IconRow
        icon={UserRound}
        tone={label ? appColor : colors.textMuted}
        title="Cliente"
        subtitle={
          <Text variant="caption" tone="muted">
            {label ?? 'Agregar cliente (opcional)'}
          </Text>
        }
        accessibilityLabel={label ? `Cliente: ${label}` : 'Agregar cliente'}
        onPress={onPress}
      />
    </Card>
  );
}

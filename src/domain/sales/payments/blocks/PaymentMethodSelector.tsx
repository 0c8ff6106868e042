import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ChangeChoiceButton } from '@/ui/chips/ChangeChoiceButton';
import { useKeptClear } from '@/ui/toast/keptClear';
import { space } from '@/ui/tokens';
import type { PosPaymentMethod } from '../types';
import { PaymentMethodTile } from './PaymentMethodTile';

type PaymentMethodSelectorProps = {
  methods: readonly PosPaymentMethod[];
  selectedId: string | null;
  onSelect: (id: string) => void;
  /** By the id of the method. */
  surchargeLabels: Readonly<Record<string, string>>;
  /** Once given, only the selected method stays, with a button that takes the choice back. */
  onClear?: () => void;
  /** Fills the row of the last one, where their number is odd. */
  beside?: ReactNode;
};

export function PaymentMethodSelector({
  methods,
  selectedId,
  onSelect,
  surchargeLabels,
  onClear,
  beside,
}: PaymentMethodSelectorProps) {
  // The papers of one sale are told of while the next guest pays.
  const view = useKeptClear();
  if (methods.length === 0) return null;
  const settled = onClear && methods.find(({ id }) => id === selectedId);
  const shown = settled ? [settled] : methods;
  return (
    <View
      ref={view}
      role="radiogroup"
      aria-label="Medio de pago"
      style={[styles.tiles, settled && styles.settled]}
    >
      {shown.map((method) => (
        <PaymentMethodTile
          key={method.id}
          method={method}
          surchargeLabel={surchargeLabels[method.id]}
          isSelected={method.id === selectedId}
          isSettled={method === settled}
          onSelect={onSelect}
          style={shown.length > 1 ? styles.half : styles.whole}
        />
      ))}
      {beside ? <View style={[styles.half, styles.beside]}>{beside}</View> : null}
      {settled ? (
        <ChangeChoiceButton
          label={`Cambiar el medio de pago, hoy ${settled.name}`}
          onPress={onClear}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  tiles: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    rowGap: space.sm,
  },
  settled: { alignItems: 'center', columnGap: space.sm },
  half: { width: '48.5%' },
  beside: { justifyContent: 'center' },
  whole: { flexGrow: 1, flexBasis: 0 },
});

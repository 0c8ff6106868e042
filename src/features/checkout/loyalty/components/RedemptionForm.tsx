/*
 * Shows what the account holds and takes the amount to redeem, in pesos for a cashback program and
 * otherwise in points. The typed text lives in the hook: each change leaves through setRaw, and
 * the credit and error come back already worked out.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { formatPoints } from '@/domain/guests/loyalty/loyaltyPoints';
import type { LoyaltyBalance } from '@/domain/guests/loyalty/types';
import { DetailCard, DetailRow, MoneyTextField, QuantityField, Text, useAppColor } from '@/ui';
import type { useLoyaltyRedeem } from '../useLoyaltyRedeem';

/**
 * The hook's balance can be null but this one can't, so the caller has to check it and pass it
 * after the spread.
 */
type RedemptionFormProps = Pick<
  ReturnType<typeof useLoyaltyRedeem>,
  'isCashback' | 'threshold' | 'rawValue' | 'setRaw' | 'error' | 'credit'
> & { balance: LoyaltyBalance };

export function RedemptionForm({
  balance,
  isCashback,
  threshold,
  rawValue,
  setRaw,
  error,
  credit,
}: RedemptionFormProps) {
  const appColor = useAppColor();
  // Shared by both inputs, which differ only in kind, label and placeholder. The hook's null for
  // no error becomes undefined for the field.
  const field = { value: rawValue, onChangeText: setRaw, error: error ?? undefined };
  return (
    <>
      <DetailCard>
        <DetailRow label="Puntos" value={formatPoints(balance.points)} />
        <DetailRow label="Cashback" value={formatCLP(balance.cashbackBalance)} />
        {balance.tier && <DetailRow label="Nivel" value={balance.tier.name} />}
      </DetailCard>
      {isCashback ? (
        <MoneyTextField label="Monto a canjear (CLP)" placeholder="Ej. 1000" {...field} />
      ) : (
        <QuantityField
          label="Puntos a canjear"
          unit="puntos"
          placeholder={`Mín. ${threshold}`}
          {...field}
        />
      )}
      <View style={styles.credit}>
        <Text tone="muted">Crédito</Text>
        <Text style={{ color: appColor }}>− {formatCLP(credit)}</Text>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  credit: { flexDirection: 'row', justifyContent: 'space-between' },
});

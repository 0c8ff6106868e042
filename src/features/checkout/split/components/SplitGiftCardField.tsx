/*
 * Takes the code of a gift card, typed or scanned, looks up its balance and offers to use as much
 * of it as this part can take. The code itself belongs to the parent, while the balance, the
 * problem and the running check come from useGiftCardCheck. A typed code is looked up on submit or
 * by button, a scanned one at once. Nothing is assigned until the cashier presses the button with
 * the amount.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { withoutBlanks } from '@/core/text/typedCodes';
import { normalizeGiftCardCode } from '@/domain/guests/gift-cards/normalizeGiftCardCode';
import { maxAmountForFixedBalance } from '@/domain/sales/payments/giftCardLines';
import type { SurchargeConfig } from '@/domain/sales/payments/types';
import { Button, ScanCameraSheet, Text, TextField } from '@/ui';
import { space } from '@/ui/tokens';
import { useGiftCardCheck } from '../useGiftCardCheck';

type SplitGiftCardFieldProps = {
  code: string;
  onChangeCode: (code: string) => void;
  /** What the card may pay at most of the sale, in whole pesos. */
  remaining: number;
  /**
   * Of the method this part is paid with; it bears on how much of the balance can go to the sale.
   */
  surcharge?: SurchargeConfig;
  onUseAmount: (amount: number) => void;
  /**
   * Handed to the check, with the code the balance belongs to, so that the form can know it too.
   */
  onBalance: (code: string, balance: number) => void;
};

export function SplitGiftCardField({
  code,
  onChangeCode,
  remaining,
  surcharge,
  onUseAmount,
  onBalance,
}: SplitGiftCardFieldProps) {
  const { balance, problem, isChecking, check, forget } = useGiftCardCheck(onBalance);
  const [isScanning, setScanning] = useState(false);
  // The smaller of what the balance allows and what is left, in whole pesos. If the balance allows
  // 4,500 and 3,000 are left, it is 3,000. The outer Math.max turns a negative rest into 0, and at
  // 0 the button is not shown, as before a lookup.
  const usable =
    balance === undefined
      ? 0
      : Math.max(0, Math.min(maxAmountForFixedBalance(Math.floor(balance), surcharge), remaining));

  // Tells the camera sheet whether the text was a usable code. One that normalizes to nothing
  // changes neither the field nor the balance.
  async function scan(text: string) {
    const scanned = normalizeGiftCardCode(text);
    if (!scanned) return false;
    onChangeCode(scanned);
    // Checks the scanned text itself, because the code prop still holds the former value until the
    // parent has rendered again.
    void check(scanned);
    return true;
  }

  return (
    <View style={styles.card}>
      <TextField
        accessibilityLabel="Código de la gift card"
        placeholder="Código de la gift card"
        autoCapitalize="characters"
        autoCorrect={false}
        value={code}
        onChangeText={(text) => {
          // Blanks go and letters turn into capitals while typing, so the field shows the code as
          // it is kept. The fuller normalizing decides just below whether there is something to
          // look up.
          onChangeCode(withoutBlanks(text).toUpperCase());
          // A balance belongs to the code it was asked for. Kept after an edit, it would offer one
          // card's money under the code of another.
          forget();
        }}
        onSubmitEditing={() => void check(code)}
      />
      <View style={styles.row}>
        <Button
          title="Escanear"
          accessibilityLabel="Escanear el QR de la gift card"
          variant="secondary"
          size="md"
          style={styles.action}
          onPress={() => setScanning(true)}
        />
        <Button
          title={isChecking ? 'Consultando…' : 'Ver saldo'}
          accessibilityLabel="Consultar el saldo de la gift card"
          variant="secondary"
          size="md"
          style={styles.action}
          disabled={isChecking || normalizeGiftCardCode(code) === ''}
          onPress={() => void check(code)}
        />
      </View>
      {balance !== undefined ? (
        <View aria-live="polite" style={styles.balance}>
          <Text>{`Saldo ${formatCLP(balance)}`}</Text>
          {usable > 0 ? (
            <Button
              title={`Usar ${formatCLP(usable)}`}
              accessibilityLabel={`Usar ${formatCLP(usable)} de esta gift card`}
              variant="ghost"
              size="md"
              fullWidth={false}
              onPress={() => onUseAmount(usable)}
            />
          ) : null}
        </View>
      ) : null}
      {problem ? (
        <Text variant="caption" tone="danger" aria-live="polite">
          {problem}
        </Text>
      ) : null}
      <ScanCameraSheet visible={isScanning} onClose={() => setScanning(false)} onScan={scan} />
    </View>
  );
}

/**
 * The minimum height keeps the balance row from shrinking where the button is left out.
 */
const styles = StyleSheet.create({
  card: { gap: space.sm },
  row: { flexDirection: 'row', gap: space.sm },
  action: { flex: 1, paddingHorizontal: space.sm },
  balance: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
});

import { StyleSheet, View } from 'react-native';
import type { LoyaltyDraft } from '@/domain/guests/loyalty/loyaltyDraft';
import { Button, PosBottomSheet, Text, TextField } from '@/ui';
import { space } from '@/ui/tokens';
import { AccountNotice } from './components/AccountNotice';
import { RedemptionForm } from './components/RedemptionForm';
import { useLoyaltyRedeem } from './useLoyaltyRedeem';

type LoyaltyRedeemSheetProps = {
  identifier: string;
  onChangeIdentifier: (identifier: string) => void;
  /** The most that a redemption may take off the bill. */
  maxCredit: number;
  draft: LoyaltyDraft;
  onChangeDraft: (draft: LoyaltyDraft) => void;
  onClose: () => void;
};

export function LoyaltyRedeemSheet({ onClose, ...cart }: LoyaltyRedeemSheetProps) {
  const redemption = useLoyaltyRedeem(cart);
  return (
    <PosBottomSheet visible title="Fidelización" onClose={onClose}>
      {redemption.program ? (
        <>
          <View style={styles.search}>
            <View style={styles.field}>
              <TextField
                label="Cliente (teléfono / email / RUT)"
                autoCapitalize="none"
                value={cart.identifier}
                onChangeText={cart.onChangeIdentifier}
                onSubmitEditing={redemption.handleLookup}
              />
            </View>
            <Button
              title="Buscar"
              variant="secondary"
              fullWidth={false}
              style={styles.button}
              loading={redemption.looking}
              onPress={redemption.handleLookup}
            />
          </View>
          <AccountNotice {...redemption} />
          {redemption.balance?.found && (
            <RedemptionForm {...redemption} balance={redemption.balance} />
          )}
        </>
      ) : (
        <Text tone="muted">No hay un programa de fidelización configurado.</Text>
      )}
      <Button title="Listo" onPress={onClose} />
    </PosBottomSheet>
  );
}

const styles = StyleSheet.create({
  search: { flexDirection: 'row', gap: space.sm },
  field: { flex: 1 },
  button: { alignSelf: 'flex-end' },
});

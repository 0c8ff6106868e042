/*
 * Draws the bottom sheet where a customer is looked up and a redemption is taken off the bill. The
 * identifier and the draft belong to the parent: they come in as props, pass through
 * useLoyaltyRedeem, and changes go back through the two callbacks. While no program is at hand a
 * muted line stands in for the lookup, and the redemption form needs a balance that was found.
 */
import { formatCLP } from '@/core/money/money';
import type { LoyaltyDraft } from '@/domain/guests/loyalty/loyaltyDraft';
import { Button, FieldWithButton, PosBottomSheet, Text, TextField } from '@/ui';
import { AccountNotice } from './components/AccountNotice';
import { RedemptionForm } from './components/RedemptionForm';
import { useLoyaltyRedeem } from './useLoyaltyRedeem';

type LoyaltyRedeemSheetProps = {
  identifier: string;
  onChangeIdentifier: (identifier: string) => void;
  /** The most that a redemption may take off the bill. */
  maxCredit: number;
  /**
   * The hook reports a draft after mounting and again whenever intent or credit changes, so the
   * parent has to store it for a reopened sheet to start from it.
   */
  draft: LoyaltyDraft;
  onChangeDraft: (draft: LoyaltyDraft) => void;
  /** Gets false for an identifier that nobody has looked up as it stands there. */
  onClose: (isAnswered: boolean) => void;
};

export function LoyaltyRedeemSheet({ onClose, ...cart }: LoyaltyRedeemSheetProps) {
  const redemption = useLoyaltyRedeem(cart);
  // True with a balance at hand or after the answer that there is no account yet; false, for
  // example, once the field is changed to something not looked up.
  const close = () => onClose(redemption.isAnswered);
  return (
    <PosBottomSheet visible title="Fidelización" onClose={close}>
      {redemption.program ? (
        <>
          <FieldWithButton>
            <TextField
              label="Cliente (teléfono / email / RUT)"
              autoCapitalize="none"
              value={cart.identifier}
              onChangeText={cart.onChangeIdentifier}
              onSubmitEditing={redemption.handleLookup}
            />
            <Button
              title="Buscar"
              variant="secondary"
              fullWidth={false}
              loading={redemption.looking}
              onPress={redemption.handleLookup}
            />
          </FieldWithButton>
          <AccountNotice {...redemption} />
          {redemption.balance?.found && (
            <RedemptionForm {...redemption} balance={redemption.balance} />
          )}
        </>
      ) : (
        <Text tone="muted">No hay un programa de fidelización configurado.</Text>
      )}
      {redemption.canOnlyTakeBack ? (
        <Button
          title={`Quitar canje de ${formatCLP(redemption.credit)}`}
          variant="secondary"
          onPress={() => redemption.setRaw('')}
        />
      ) : null}
      <Button title="Listo" onPress={close} />
    </PosBottomSheet>
  );
}

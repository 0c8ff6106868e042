/*
 * Lays out what the cashier reads and fills in to charge an order or a part of it: the sum, advice
 * on a payment that was begun earlier, and the form for the tender. It keeps no state of its own.
 * Sums and tender come from the charge object, and opening the split or the scanner is left to the
 * parent through callbacks. adviceOn picks one of the texts below for the begun payment.
 */
import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { BegunPayment } from '@/domain/sales/checkout/account/accountSale';
import { ChargeAmountHero } from '@/domain/sales/payments/blocks/ChargeAmountHero';
import { includedNote } from '@/domain/sales/payments/includedNote';
import { TenderForm } from '@/domain/sales/payments/tender/TenderForm';
import { Text } from '@/ui';
import { space } from '@/ui/tokens';
import { BegunPaymentNote } from '../../BegunPaymentNote';
import { useIsTight } from '../../CheckoutSheet';
import { isSplitOffered, SplitButton } from '../../split/SplitButton';
import { chargeCaption } from '../chargeCaption';
import type { useChargeOrder } from '../useChargeOrder';

/**
 * For a begun payment that covers all that is due. readBase keeps such a payment as the one sent
 * last, so that a press can go on with it instead of creating another.
 */
const FINISH =
  'Si el cliente ya pagó, no le pidas otro pago. Tocá "Cobrar": se registra una sola vez.';
const SETTLE =
  'Lo empezó otra persona y no lo terminó. Si ya le pagaron, devolvé lo que recibiste vos. Después tocá "Cobrar": se registra una sola vez.';
const ASK =
  'Preguntale al cliente si ya lo pagó. Si es así, tocá "Dividir entre varios medios" y anotá ese pago y lo que falta.';
/**
 * Takes precedence over the question whether a part or the whole order is being charged.
 */
const OF_TABLE =
  'Era por toda la mesa. Si ya pagaron, no les pidas otro pago: en la mesa, elegí ese medio y tocá "Cobrar todo".';
const ASK_WHOSE =
  'Puede ser de otra parte. Si este cliente ya pagó, no le pidas otro pago: elegí ese medio y tocá "Cobrar".';

/**
 * Replaces the form's own text for a part only; a whole order passes undefined.
 */
const NO_PLAIN_METHODS =
  'No hay medios sin recargo disponibles o aún no se pudo verificar su configuración.';

type ChargeOrderFormProps = {
  /**
   * Taken from the hook's return type, so a change there shows up here when types are checked.
   */
  charge: ReturnType<typeof useChargeOrder>;
  label: string;
  /** Only one part of the order is charged. */
  isPart: boolean;
  /** What people have to know before they are paid. */
  notes: ReactNode;
  /** Opens the payment with several tenders. */
  onSplit: () => void;
  /**
   * The scanned code does not come back through this form: the parent writes it into the same
   * tender.
   */
  onScanGiftCard: () => void;
};

export function ChargeOrderForm({
  charge,
  label,
  isPart,
  notes,
  onSplit,
  onScanGiftCard,
}: ChargeOrderFormProps) {
  const { tender, begun } = charge;
  const isTight = useIsTight();
  // A part is never split again, and a single method leaves nothing to divide between.
  const canSplit = !isPart && tender.methods.length > 1 && isSplitOffered(tender);
  // With 3 methods, none picked and a scale of 1, the split button goes beside the methods. With 4
  // methods, or from a scale of 1.2 on, it goes below them.
  const { fontScale } = useWindowDimensions();
  const splitButton = canSplit ? (
    <SplitButton disabled={charge.isPricing} onPress={onSplit} />
  ) : null;
  // A row less keeps the tips in sight. Large letters have no room there.
  const fitsBesideMethods =
    fontScale < 1.2 && !tender.methodPicked && tender.methods.length % 2 === 1;
  // A problem hides the note on the begun payment. The colleague is passed to that note only for a
  // whole payment, because the other texts chosen below already carry the name.
  return (
    // What is sent is what was in sight at the press.
    <View style={[styles.form, { pointerEvents: charge.isCharging ? 'none' : 'auto' }]}>
      {isTight ? null : (
        <ChargeAmountHero
          boxed
          caption={chargeCaption(charge, label, isPart)}
          amount={charge.total}
          note={includedNote(charge.surcharge, charge.tip)}
        />
      )}
      {begun && !charge.problem ? (
        <BegunPaymentNote
          payment={begun.payment}
          methods={tender.methods}
          advice={adviceOn(begun, isPart)}
          colleague={begun.isWhole ? begun.colleague : null}
        />
      ) : null}
      {isPart ? <PartNotes methodNames={tender.methods.map(({ name }) => name)} /> : null}
      <TenderForm
        tender={tender}
        base={charge.base}
        total={charge.total}
        waiterId={charge.waiterId}
        hidesOnlyMethod
        tipLabel="Propina"
        noMethodsText={isPart ? NO_PLAIN_METHODS : undefined}
        onScanGiftCard={onScanGiftCard}
        besideMethods={fitsBesideMethods && splitButton}
        lastInColumn={notes}
      >
        {fitsBesideMethods ? null : splitButton}
      </TenderForm>
    </View>
  );
}

/**
 * The order of the checks matters: advice that comes with the payment wins, then whether it covers
 * everything, then whether it was for the table.
 */
function adviceOn(begun: BegunPayment, isPart: boolean): string {
  const { isWhole, isOfTable, isOfMeanwhile, colleague, advice } = begun;
  if (advice) return advice;
  if (isWhole) return isOfMeanwhile ? SETTLE : FINISH;
  // Ends in a space because another sentence follows; without a colleague it is empty and the
  // advice stands alone.
  const taker = colleague ? `Lo cobró ${colleague.name}. ` : '';
  if (isOfTable) return taker + OF_TABLE;
  return taker + (isPart ? ASK_WHOSE : ASK);
}

/**
 * The method is named only when it is the single one, since the form is told to hide an only
 * method. With none or several, the line is left out.
 */
const PartNotes = ({ methodNames: [name, ...others] }: { methodNames: string[] }) => (
  <View style={styles.notes}>
    <Text variant="caption" tone="muted">
      Se cobra solo esta parte. Elegí un medio sin recargo; el reparto mantiene los importes
      confirmados de la cuenta.
    </Text>
    {name !== undefined && others.length === 0 ? (
      <Text variant="caption" tone="muted">
        Medio de pago: {name}
      </Text>
    ) : null}
  </View>
);

const styles = StyleSheet.create({
  form: { gap: space.lg },
  notes: { gap: space.sm },
});

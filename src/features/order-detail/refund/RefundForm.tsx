/*
 * Runs a refund from the filled form to the closing notice, in one sheet with three faces: the
 * fields, a PIN panel, and the question whether the guests still owe what went back. The form
 * state feeds the refund, and its success tells the parent first, then looks for money owed again,
 * and closes at once or after the answer. Failures become notices, and some of them lead to the
 * same question. The hooks live in the outer component, so they stay mounted while the sheet
 * changes its face.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { EarlierWriteError } from '@/core/errors/NotSentError';
import { formatCLP } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { CourierNote } from '@/domain/orders/couriers/CourierNote';
import { ApprovalPinPanel } from '@/domain/sales/approvals/ApprovalPinPanel';
import { usePinStep } from '@/domain/sales/approvals/usePinStep';
import { Button, Callout, ChipGroup, FormSheet, Spinner, StateView, Text, TextField } from '@/ui';
import { PAPER_ADVICE, PAPER_ADVICE_MS } from '../paperAdvice';
import { findOwedAgain, type OwedAgain } from './findOwedAgain';
import { noteLastRefund } from './lastRefunds';
import { OrderRefundFields } from './OrderRefundFields';
import { OwedAgainStep } from './OwedAgainStep';
import { PaymentRefundFields } from './PaymentRefundFields';
import { RefundEvidence } from './RefundEvidence';
import { OthersRefundError, refundErrorToast, refundPinErrorText } from './refundErrors';
import { useRefund } from './useRefund';
import { type RefundFormState, useRefundForm } from './useRefundForm';

/** The guest waits for the money, and whoever gives it back for the word that it is booked. */
const TOLD_WITHIN_MS = 3000;

/**
 * The parent hears of a refund through onRefunded before the sheet asks to be closed, as a
 * question may come in between.
 */
type RefundFormProps = {
  orderId: string;
  /** For whoever meant to do something else. */
  note?: string;
  /** `isAll`: the order has nothing left to give back. */
  onRefunded: (isAll: boolean) => void;
  onClose: () => void;
};

export function RefundForm({ orderId, note, onRefunded, onClose }: RefundFormProps) {
  const form = useRefundForm(orderId);
  // The amounts travel with what has to happen after the answer, because that differs: a fresh
  // refund ends with its notice, a question found on opening closes the sheet, and one after a
  // failure goes back to the form.
  const [again, setAgain] = useState<(OwedAgain & { onAnswered: () => void }) | null>(null);
  const refunding = useRefund(orderId, async (isAll) => {
    // Read before the parent is told and before the wait, since the order may change during
    // either, and the notice is about the order as it was refunded.
    const isForKitchen = form.isForKitchen();
    onRefunded(isAll);
    // Its notice would lie over the question. What was paid on the web keeps an order open, even if all else goes back.
    const isAsked = !form.isClosed && (await askIfOwed(() => end(isForKitchen), TOLD_WITHIN_MS));
    // When the question is shown, its onAnswered calls end instead; calling it here as well would
    // close the sheet over the question.
    if (!isAsked) end(isForKitchen);
  });
  // Resolves to whether the question is now on screen. A failed or late reading comes back as null
  // and not as a rejection, so the refund still ends normally. Without milliseconds there is no
  // limit on the wait.
  async function askIfOwed(onAnswered: () => void, milliseconds?: number) {
    const owed = await findOwedAgain(orderId, milliseconds);
    if (owed) setAgain({ ...owed, onAnswered });
    return owed !== null;
  }
  // Nobody could where the answer to an earlier refund came after its sheet was closed.
  const askFirst = useEffectEvent(() => void askIfOwed(onClose));
  // Runs once on opening. The effect event lets it use the current orderId and onClose without
  // running again when they change.
  useEffect(() => askFirst(), []);
  // Without kitchen advice, false is spread into the toast, which adds no fields.
  function end(isForKitchen: boolean) {
    const advice = isForKitchen && { description: PAPER_ADVICE, timeout: PAPER_ADVICE_MS };
    addToast({ title: 'Reembolso procesado', color: 'success', ...advice });
    onClose();
  }
  function showFailure(error: unknown) {
    addToast(refundErrorToast(error));
    // Other failures stop at the notice and leave the form as it was filled in, ready for another
    // try.
    if (!(error instanceof EarlierWriteError)) return;
    form.startAnother();
    // Whoever has given it back on another device is asked there.
    if (!(error instanceof OthersRefundError)) void askIfOwed(() => setAgain(null));
  }
  const pinStep = usePinStep(refunding, {
    explain: refundPinErrorText,
    showUnheard: showFailure,
    onCancel: onClose,
  });
  // One flag both keeps the sheet from closing and turns the button to its loading state.
  const isPending = refunding.state === 'pending';

  async function submit() {
    // The refund is null as long as the form can't make one, which is also what disables the
    // button.
    if (!form.refund) return;
    try {
      await refunding.run(form.refund);
    } catch (error) {
      // Caught here because the caller drops the promise, so a rejection would otherwise go
      // unhandled.
      showFailure(error);
    }
  }

  // Comes before the PIN panel and the fields, so an open question takes over the sheet whatever
  // else is going on.
  if (again) {
    return (
      <FormSheet title="Reembolso" onClose={again.onAnswered}>
        <OwedAgainStep
          orderId={orderId}
          again={again}
          onDone={(isTakenOff) => {
            // Forgetting the refund first keeps the question from returning the next time the
            // sheet opens.
            noteLastRefund(orderId, null);
            // A discount changed the order but gave back no further money, hence false.
            if (isTakenOff) onRefunded(false);
            again.onAnswered();
          }}
          onChanged={(now) => {
            addToast({
              title: `La orden ya no debe esos ${formatCLP(again.owed)}`,
              description: 'Entró otro pago, o alguien los descontó.',
              color: 'warning',
            });
            // The order has changed since it was read, so the parent is told to catch up even
            // though no refund was made here.
            onRefunded(false);
            // The new amounts replace the old ones while onAnswered stays: a question about 4000
            // may go on as one about 1000 and still end the same way.
            if (now) setAgain({ ...again, ...now });
            else again.onAnswered();
          }}
        />
      </FormSheet>
    );
  }
  return (
    // Whoever left now would not hear whether the money went back.
    <FormSheet title="Reembolso" onClose={() => !isPending && onClose()}>
      {pinStep.isAsking ? (
        <ApprovalPinPanel
          {...pinStep.panel}
          action="POS_REFUND"
          subtitle="El reembolso requiere autorización de un gerente."
        />
      ) : (
        <>
          {note && !form.isFree ? <Text tone="muted">{note}</Text> : null}
          <CourierNote
            orderId={orderId}
            advice="Si le devolvés todo, avisale que no lo entregue."
          />
          <RefundBody form={form} isPending={isPending} onSubmit={() => void submit()} />
        </>
      )}
    </FormSheet>
  );
}

type RefundBodyProps = { form: RefundFormState; isPending: boolean; onSubmit: () => void };

/**
 * The checks go from loading to failure to nothing refundable, so an empty list is taken at its
 * word only once the payments have been read.
 */
function RefundBody({ form, isPending, onSubmit }: RefundBodyProps) {
  if (form.isLoading) return <Spinner />;
  if (form.hasFailed) {
    return (
      <StateView
        error
        errorLabel="No se pudieron leer los pagos de esta orden."
        onRetry={form.retry}
      />
    );
  }
  // Built up front because it has two places: above the fields, or alone when the web payment is
  // the only money there is.
  const webMoney =
    form.paidOnWeb > 0 ? (
      <Callout
        variant="warning"
        title={`El cliente pagó ${formatCLP(form.paidOnWeb)} en línea`}
        description="Esa plata no se devuelve desde acá: devolvésela por el mismo medio."
      />
    ) : null;
  if (form.refundable.length === 0) {
    // The plain sentence shows only without web money; otherwise it would hide that the customer
    // did pay.
    return webMoney ?? <Text tone="muted">Esta orden no tiene pagos reembolsables.</Text>;
  }
  return (
    <>
      {webMoney}
      {form.isSplit && !form.isFree ? (
        <ChipGroup
          label="Alcance"
          value={form.isWhole ? 'order' : 'payment'}
          options={SCOPES}
          onChange={form.setScope}
        />
      ) : null}
      <WhatGoesBack form={form} />
      {form.tip > 0 ? (
        <Text variant="caption" tone="muted">
          {`La propina de ${formatCLP(form.tip)} no se devuelve.`}
        </Text>
      ) : null}
      {form.keptLoyalty ? (
        <Text variant="caption" tone="muted">
          {KEPT_LOYALTY[form.keptLoyalty]}
        </Text>
      ) : null}
      <TextField
        label="Motivo (obligatorio)"
        placeholder="Ej. producto defectuoso, error de cobro…"
        multiline
        numberOfLines={2}
        value={form.reason}
        onChangeText={form.setReason}
      />
      <RefundEvidence evidence={form.evidence} />
      <Button
        variant="danger"
        title={isPending ? 'Procesando…' : 'Procesar reembolso'}
        loading={isPending}
        disabled={form.refund === null}
        onPress={onSubmit}
      />
    </>
  );
}

function WhatGoesBack({ form }: { form: RefundFormState }) {
  // Must come first: with nothing to give back, neither set of fields has an amount to ask for.
  if (form.isFree) {
    return (
      <Text tone="muted">
        Esta venta quedó en $0: no hay dinero que devolver. Si el cliente canjeó puntos o cashback,
        vuelven a su cuenta.
      </Text>
    );
  }
  return form.isWhole ? <OrderRefundFields form={form} /> : <PaymentRefundFields form={form} />;
}

/**
 * Looked up by form.keptLoyalty, so a new kind of loyalty there needs its sentence here.
 */
const KEPT_LOYALTY = {
  POINTS: 'Si el cliente canjeó puntos en esta venta, vuelven recién cuando se devuelve todo.',
  CASHBACK: 'Si el cliente usó cashback en esta venta, vuelve recién cuando se devuelve todo.',
};

/**
 * The constant assertion keeps the values as the literals 'payment' and 'order', not as any
 * string.
 */
const SCOPES = [
  { value: 'payment', label: 'Un pago' },
  { value: 'order', label: 'Orden completa' },
] as const;

/*
 * Issues a gift card in up to three views inside one sheet: the entry form, a question about a
 * card found from an earlier attempt, and the result with its code. `useIssueGiftCardForm` holds
 * the state that picks the view, so the buttons call its functions and don't navigate. From the
 * question, people either take the found card or issue another; from the result, they can share
 * it, start over or close.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatShortDateTime } from '@/core/dates/dates';
import { formatCLP } from '@/core/money/money';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { EXPIRY_PRESETS } from '@/domain/guests/gift-cards/giftCard';
import { useTenderChoice } from '@/domain/sales/payments/useTenderChoice';
import { Button, Callout, ChipGroup, FormSheet, MoneyTextField, Text } from '@/ui';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { CASH_ADVICE } from './cashAdvice';
import { GiftCardImageSheet } from './GiftCardImageSheet';
import { useIssueGiftCardForm } from './useIssueGiftCardForm';

export function IssueGiftCardSheet({ onClose }: { onClose: () => void }) {
  // Called above all the views, so the typed fields and the result outlive the change from one
  // view to the next.
  const form = useIssueGiftCardForm();
  const [isSharing, setSharing] = useState(false);
  const { issued, found } = form;
  // A second tap on "Emitir" would close the sheet before anybody has read the code.
  const isNew = useChangedJustNow(issued?.code);
  // The result goes first: once `issued` is set, the question is skipped even if `found` still
  // holds a card.
  if (found && !issued) {
    return (
      <FormSheet title="¿Es esta la tarjeta?" onClose={onClose}>
        <Found {...form} found={found} />
      </FormSheet>
    );
  }
  if (!issued) {
    return (
      <FormSheet title="Emitir gift card" onClose={onClose}>
        <Entry {...form} />
      </FormSheet>
    );
  }
  // Closing and starting over both take the code off the screen, so they wait while it is new.
  // Sharing can be pressed at once, because its sheet opens over this one and leaves the code in
  // place.
  return (
    <FormSheet
      title="Gift card emitida"
      onClose={onClose}
      sheets={
        isSharing ? <GiftCardImageSheet {...issued} onClose={() => setSharing(false)} /> : null
      }
    >
      <View aria-live="polite" style={styles.result}>
        <Text variant="caption" tone="muted">
          Código — entregáselo al cliente
        </Text>
        <Text selectable style={styles.code}>
          {issued.code}
        </Text>
        <Text variant="caption" tone="muted">
          Mantené presionado el código para copiarlo.
        </Text>
      </View>
      <Text variant="caption" tone="muted">
        {`Emitir no cobra: acordate de cobrar la tarjeta por caja. ${CASH_ADVICE}`}
      </Text>
      <Button title="Ver tarjeta para compartir" onPress={() => setSharing(true)} />
      <Button title="Emitir otra" variant="secondary" disabled={isNew} onPress={form.reset} />
      <Button title="Listo" variant="secondary" disabled={isNew} onPress={onClose} />
    </FormSheet>
  );
}

/**
 * The check in the parent narrows its own `found` variable, not the property inside `form`. That
 * is why `found` is passed again after the spread, with a type that rules out null.
 */
type FoundProps = ReturnType<typeof useIssueGiftCardForm> & {
  found: NonNullable<ReturnType<typeof useIssueGiftCardForm>['found']>;
};

/** Nothing but people can tell it from a colleague's that is alike. */
function Found({ found, takeFound, issueOther }: FoundProps) {
  // These buttons replace the form just after "Emitir" was tapped, so a second tap could answer
  // the question before anybody has read it. Both answers wait, as either of them settles which
  // card the guest gets.
  const isNew = useChangedJustNow(found.code);
  return (
    <>
      <Callout
        variant="warning"
        title={`Ya hay una tarjeta nueva de ${formatCLP(found.balance)}`}
        description={`Es la ${found.code}, emitida el ${formatShortDateTime(found.at)}. La vez anterior no llegó la respuesta: si nadie más la emitió, es la de tu cliente.`}
      />
      <Button title="Sí, es esta" disabled={isNew} onPress={takeFound} />
      <Button title="No, emitir otra" variant="secondary" disabled={isNew} onPress={issueOther} />
    </>
  );
}

/**
 * The fields are locked while a card is being issued, so what is on screen stays what was sent.
 * `reason` explains why the button is disabled and gives way to `error`, so the two are not shown
 * together. The amount is repeated in money format only above zero: an empty field counts as 0 and
 * shows nothing, while "50000" is written out, which makes a missing zero easier to spot.
 */
function Entry({
  fields,
  change,
  reason,
  error,
  isIssuing,
  submit,
}: ReturnType<typeof useIssueGiftCardForm>) {
  // The warning waits until the methods are known; otherwise an empty list would raise it during
  // loading. It only informs: issuing stays possible, since the button depends on `reason` alone.
  const { methods, areMethodsKnown } = useTenderChoice('cart');
  const isTaken = methods.some(({ type }) => type === 'GIFT_CARD');
  return (
    <>
      {areMethodsKnown && !isTaken ? (
        <Callout
          variant="warning"
          title="Esta sucursal no cobra con gift card"
          description="Para que puedan usarla acá, hay que activar ese método en Configuración › Métodos de pago."
        />
      ) : null}
      <MoneyTextField
        label="Saldo inicial"
        placeholder="50000"
        autoFocus
        editable={!isIssuing}
        value={fields.balance}
        onChangeText={(balance) => change({ balance })}
        onSubmitEditing={submit}
      />
      {Number(fields.balance) > 0 ? (
        <Text variant="caption" tone="muted">{`Se emite por ${formatCLP(fields.balance)}`}</Text>
      ) : null}
      <ChipGroup
        label="Vencimiento"
        options={EXPIRY_PRESETS}
        disabled={isIssuing}
        value={fields.expiry}
        onChange={(expiry) => change({ expiry })}
      />
      {error ? (
        <Text tone="danger" aria-live="polite">
          {error}
        </Text>
      ) : null}
      <Button title="Emitir" loading={isIssuing} disabled={reason !== null} onPress={submit} />
      {reason && !error ? (
        <Text variant="caption" tone="muted" style={styles.centred}>
          {reason}
        </Text>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  result: {
    alignItems: 'center',
    gap: space.sm,
    padding: space.lg,
    borderRadius: radius.lg,
    backgroundColor: withAlpha(colors.success, 0.12),
  },
  code: {
    textAlign: 'center',
    fontSize: font.size.lg,
    fontWeight: font.weight.black,
    letterSpacing: 2,
  },
  centred: { textAlign: 'center' },
});

/*
 * Shows one part of a split payment and passes each edit to the form under the id of its line. A
 * part that has been sent gets a card without controls. Otherwise the card goes through two
 * stages: chips to pick a method, then the amount with whatever that kind of tender needs besides.
 * Amounts are kept as text in the line and turned into numbers here for reckoning.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { PaymentDetailFields } from '@/domain/sales/payments/tender/PaymentDetailFields';
import type { PosPaymentMethod, SplitLine, SurchargeMap } from '@/domain/sales/payments/types';
import { Button, Card, Chip, ChipRow, MoneyTextField, Text, tabularNums } from '@/ui';
import { ChangeChoiceButton } from '@/ui/chips/ChangeChoiceButton';
import { colors, font, space } from '@/ui/tokens';
import { detailsOfLine, kindOfLine } from '../splitLine';
import type { SplitForm } from '../useSplitEntry';
import { SplitGiftCardField } from './SplitGiftCardField';
import { SplitLineHeader } from './SplitLineHeader';

type SplitPaymentLineCardProps = {
  line: SplitLine;
  /**
   * Counted from 1, for display and labels; edits go by the id of the line, as positions shift
   * when a part is removed.
   */
  position: number;
  form: SplitForm;
  methods: readonly PosPaymentMethod[];
  /**
   * By method id. Just the gift card field needs them here, as the other surcharges are already in
   * form.charges.
   */
  surcharges: SurchargeMap;
};

export function SplitPaymentLineCard({
  line,
  position,
  form,
  methods,
  surcharges,
}: SplitPaymentLineCardProps) {
  // Undefined while no method is picked, and also when the picked one is not in the list; the card
  // then shows the chips.
  const method = methods.find(({ id }) => id === line.methodId);
  // Comes before everything that can edit the line. The component calls no hooks itself; one added
  // below this return would run for some parts and not for others.
  if (line.sent) return <SentLine line={line} position={position} methodName={method?.name} />;

  // What this part could pay if the others stay as they are. The form's rest already has this part
  // taken off, so it is added back: of 15,800 with 5,800 entered here, 10,000 are left, and this
  // part may take 15,800.
  const remaining = form.totals.remaining + Number(line.amount);
  // Both the typed text and the reckoned numbers of the buttons pass through here, and the form
  // gets text either way.
  const setAmount = (amount: number | string) => form.setAmount(line.id, String(amount));
  const kind = kindOfLine(line, form.types);
  // What is really charged for this part. The caption below appears when it differs from the
  // amount once both are formatted, so a difference that formatting hides stays quiet. An amount
  // of 15,800 charged at 16,300 shows "Se cobran $16.300"; a charge of 0 says that the other parts
  // cover the total.
  const charge = form.charges.get(line.id);
  // The button goes once the amount equals the rest. A tender with a balance does not get it,
  // because the rest may be more than it holds; the gift card field offers an amount capped by the
  // balance instead.
  const canTakeRest = !kind?.hasBalance && remaining > 0 && Number(line.amount) !== remaining;
  // Removing is offered from two parts on, so the form keeps at least one. Deselecting sets the
  // method to null, which brings back the chips for the same line.
  return (
    <Card style={styles.card}>
      <SplitLineHeader
        position={position}
        subtitle={method ? 'Medio seleccionado' : 'Elegí cómo se paga'}
        onRemove={form.lines.length > 1 ? () => form.removeLine(line.id) : undefined}
      />
      {method ? (
        <>
          <View style={styles.method}>
            <View style={styles.texts}>
              <Text numberOfLines={2} style={styles.strong}>
                {method.name}
              </Text>
              <Text variant="caption" tone="muted">
                Este medio paga esta parte
              </Text>
            </View>
            <ChangeChoiceButton
              label={`Deseleccionar ${method.name}`}
              onPress={() => form.setMethod(line.id, null)}
            />
          </View>
          <MoneyTextField
            label="Monto de esta parte"
            accessibilityLabel={`Monto de la parte ${position}`}
            placeholder="0"
            value={line.amount}
            onChangeText={setAmount}
            style={[styles.amount, tabularNums]}
          />
          {charge !== undefined && formatCLP(charge) !== formatCLP(line.amount) ? (
            <Text variant="caption" tone="muted" style={styles.charge}>
              {charge > 0
                ? `Se cobran ${formatCLP(charge)}`
                : 'No se cobra: las otras partes ya cubren el total'}
            </Text>
          ) : null}
          {canTakeRest ? (
            <Button
              title={`Usar restante · ${formatCLP(remaining)}`}
              accessibilityLabel={`Usar el restante, ${formatCLP(remaining)}`}
              variant="ghost"
              size="md"
              fullWidth={false}
              onPress={() => setAmount(remaining)}
            />
          ) : null}
        </>
      ) : (
        <View style={styles.choice}>
          <Text variant="label" tone="muted">
            Elegí el medio de pago
          </Text>
          <ChipRow bg={colors.surface}>
            {methods.map(({ id, name }) => (
              <Chip
                key={id}
                label={name}
                active={false}
                onPress={() => form.setMethod(line.id, id)}
              />
            ))}
          </ChipRow>
        </View>
      )}
      {kind?.field === 'giftCardCode' ? (
        <SplitGiftCardField
          code={line.giftCardCode ?? ''}
          onChangeCode={(code) => form.setGiftCardCode(line.id, code)}
          remaining={remaining}
          surcharge={surcharges.get(line.methodId ?? '')}
          onUseAmount={setAmount}
          onBalance={form.noteBalance}
        />
      ) : null}
      {kind ? (
        <PaymentDetailFields
          occasion="split"
          kind={kind}
          details={detailsOfLine(line, form.types)}
          onChange={(details) => form.setDetails(line.id, details)}
          total={Number(line.amount)}
        />
      ) : null}
    </Card>
  );
}

/**
 * The figure is what was sent, tip included, not the amount in the line: 7,900 with a tip of 790
 * shows 8,690. Without isPaid the outcome is unknown, which the subtitle says. A method that is
 * not in the list leaves the name blank, but the part stays in sight.
 */
type SentLineProps = { line: SplitLine; position: number; methodName?: string };

/** Changed now, it would be paid twice or not at all. */
const SentLine = ({ line: { sent, isPaid }, position, methodName = '' }: SentLineProps) => (
  <Card style={styles.card}>
    <SplitLineHeader
      position={position}
      subtitle={isPaid ? 'Ya está pagada' : 'Sin respuesta: se confirma al cobrar'}
    />
    <View accessible style={styles.method}>
      <Text style={[styles.texts, styles.strong]}>{methodName}</Text>
      <Text tone={isPaid ? 'success' : 'muted'} style={[styles.strong, tabularNums]}>
        {formatCLP((sent?.amount ?? 0) + (sent?.tip ?? 0))}
      </Text>
    </View>
  </Card>
);

/**
 * The name takes the free width and may shrink, so the button or sum beside it keeps its place.
 */
const styles = StyleSheet.create({
  card: { gap: space.md },
  method: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  texts: { flex: 1, minWidth: 0 },
  strong: { fontWeight: font.weight.bold },
  amount: { textAlign: 'right', fontSize: font.size.lg, fontWeight: font.weight.bold },
  charge: { textAlign: 'right' },
  choice: { gap: space.sm },
});

/*
 * Draws the inside of the payment for a whole table: what each order still owes, warnings about
 * payments that were begun before, and the form for the tender. It keeps no state; sums, warnings
 * and the chosen tender come from the charge that the caller got from its hook. The caller also
 * passes the notes, which end up last in the column of the tender form.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { balanceDue } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import { accountTitle } from '@/domain/sales/cart/accountName';
import { PaymentToComeNote } from '@/domain/sales/offline-queue/decisions/PaymentToComeNote';
import { TenderForm } from '@/domain/sales/payments/tender/TenderForm';
import { BegunPaymentNote } from '@/features/checkout/BegunPaymentNote';
import { useIsTight } from '@/features/checkout/CheckoutSheet';
import { Card, RowSeparator, Text, tabularNums } from '@/ui';
import { font, space } from '@/ui/tokens';
import type { useTableCharge } from './useTableCharge';

/**
 * Advice where the earlier charge still matches the whole table: with the same tender, the same
 * button finishes it.
 */
const FINISH =
  'Era por toda la mesa. Si ya pagaron, no les pidas otro pago: elegí ese medio y tocá "Cobrar todo".';
/**
 * Advice where that charge no longer covers the table as it is now. Charging everything would take
 * the part that was perhaps paid once more.
 */
const FINISH_APART =
  'La cuenta cambió desde entonces. Si ya pagaron esa parte, no cobres toda la mesa: cobrá cada orden por separado.';

/**
 * Takes its type from the hook, so a change there shows up here at compile time.
 */
type SettleTableFormProps = {
  charge: ReturnType<typeof useTableCharge>;
  /** What people have to know before they are paid. */
  notes: ReactNode;
};

export function SettleTableForm({ charge, notes }: SettleTableFormProps) {
  const { tender } = charge;
  // Moves the summary: above the form where there is room, below it where there is little, and so
  // exactly once in either case.
  const isTight = useIsTight();
  return (
    // What is sent is what was in sight at the press.
    <View style={[styles.form, { pointerEvents: charge.isCharging ? 'none' : 'auto' }]}>
      {isTight ? null : <Summary charge={charge} />}
      {charge.account.map(({ id, orderName }) => (
        <PaymentToComeNote key={id} orderId={id} orderName={orderName} />
      ))}
      {charge.unheard && !charge.problem && !charge.isPricing ? (
        <BegunPaymentNote
          {...charge.unheard}
          methods={tender.methods}
          advice={charge.unheard.isWhole ? FINISH : FINISH_APART}
        />
      ) : null}
      {charge.account.map((order) =>
        charge.begun
          .filter(({ orderId }) => orderId === order.id)
          .map(({ payment }) => (
            <BegunPaymentNote
              key={payment.id}
              payment={payment}
              methods={tender.methods}
              advice={`Es de la ${orderLabel(order)}. Si ya lo pagaron, no cobres toda la mesa: cobrá esa orden por separado.`}
            />
          )),
      )}
      <TenderForm
        tender={tender}
        base={charge.base}
        total={charge.total}
        waiterId={charge.waiterId}
        largestBill={charge.largestBill}
        tipLabel={tender.tipMandatory ? 'Propina (obligatoria)' : 'Propina'}
        lastInColumn={notes}
      >
        {tender.surchargeByMethodId.size > 0 && !tender.selected ? (
          <Text variant="caption" tone="muted">
            Los medios con recargo se cobran pedido por pedido.
          </Text>
        ) : null}
      </TenderForm>
      {isTight ? <Summary charge={charge} /> : null}
    </View>
  );
}

type SummaryProps = Pick<SettleTableFormProps, 'charge'>;

/**
 * Shows balances and not totals: an order of $10.000 with $4.000 paid has a line of $6.000. The
 * total at the bottom is not added up here but comes from the charge, tip included. While
 * promotions are looked up, its label says so and the sum stays in place, so the card keeps its
 * height.
 */
function Summary({ charge: { account, isTipTaken, isPricing, tip, total } }: SummaryProps) {
  return (
    <Card style={styles.summary}>
      {account.map((order) => (
        <Line
          key={order.id}
          label={accountTitle(order)}
          amount={formatCLP(balanceDue(order.total, order.amountPaid))}
        />
      ))}
      {tip > 0 ? <Line label="Propina" amount={`+ ${formatCLP(tip)}`} /> : null}
      <RowSeparator inset={0} />
      <Line
        label={isPricing ? 'Buscando promociones…' : 'Total'}
        amount={formatCLP(total)}
        isStrong
      />
      {isTipTaken ? (
        <Text variant="caption" tone="muted">
          La propina ya no se suma: entró con lo que se cobró antes.
        </Text>
      ) : null}
    </Card>
  );
}

type LineProps = { label: string; amount: string; isStrong?: boolean };

/**
 * Being accessible as a whole, a row is read out as one element, label and amount together. A long
 * label is cut to one line, since it takes the space that the amount leaves.
 */
const Line = ({ label, amount, isStrong }: LineProps) => (
  <View accessible style={styles.line}>
    <Text numberOfLines={1} style={[styles.label, isStrong && styles.strong]}>
      {label}
    </Text>
    <Text style={[tabularNums, isStrong && styles.strong]}>{amount}</Text>
  </View>
);

const styles = StyleSheet.create({
  form: { gap: space.lg },
  summary: { gap: space.sm },
  line: { flexDirection: 'row', gap: space.md },
  label: { flex: 1 },
  strong: { fontWeight: font.weight.bold, fontSize: font.size.lg },
});

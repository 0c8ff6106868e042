import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { balanceDue } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import { CashPaymentSection } from '@/domain/sales/payments/blocks/CashPaymentSection';
import { PaymentMethodSelector } from '@/domain/sales/payments/blocks/PaymentMethodSelector';
import { Section } from '@/domain/sales/payments/blocks/Section';
import { TipSection } from '@/domain/sales/payments/blocks/TipSection';
import { Card, RowSeparator, Text, TextField, tabularNums } from '@/ui';
import { font, space } from '@/ui/tokens';
import type { useTableCharge } from './useTableCharge';

type SettleTableFormProps = { charge: ReturnType<typeof useTableCharge> };

export function SettleTableForm({ charge }: SettleTableFormProps) {
  const { methods, selected, tips } = charge;
  return (
    // What is sent is what was in sight at the press.
    <View style={[styles.form, { pointerEvents: charge.isCharging ? 'none' : 'auto' }]}>
      <Summary charge={charge} />
      <Section label="Método de pago">
        <PaymentMethodSelector
          methods={methods}
          selectedId={selected?.id ?? null}
          onSelect={charge.selectMethod}
          surchargeLabels={{}}
          onClear={selected ? () => charge.selectMethod(null) : undefined}
        />
        {!charge.isLoading && methods.length === 0 ? (
          <Text tone="danger">
            No hay medios de pago para elegir. Revisá la conexión y volvé a abrir el cobro.
          </Text>
        ) : null}
        {charge.hasSurchargedMethods && !selected ? (
          <Text variant="caption" tone="muted">
            Los medios con recargo se cobran pedido por pedido.
          </Text>
        ) : null}
      </Section>
      {tips.enabled && !charge.isTipTaken ? (
        <Section label={tips.mandatory ? 'Propina (obligatoria)' : 'Propina'}>
          <TipSection
            base={charge.base}
            tip={tips.tip}
            onChange={tips.setTip}
            percents={tips.suggestedPercents}
            allowCustom={tips.allowCustom}
            mandatory={tips.mandatory}
          />
        </Section>
      ) : null}
      {charge.isCash ? (
        <CashPaymentSection
          total={charge.total}
          amountReceived={charge.amountReceived}
          onChange={charge.setAmountReceived}
        />
      ) : null}
      <Section label="Referencia (opcional)">
        <TextField
          accessibilityLabel="Referencia (opcional)"
          placeholder="N° de voucher o transferencia"
          autoCapitalize="characters"
          autoCorrect={false}
          maxLength={60}
          value={charge.reference}
          onChangeText={charge.setReference}
        />
      </Section>
    </View>
  );
}

function Summary({ charge: { account, tips, isTipTaken, total } }: SettleTableFormProps) {
  return (
    <Card style={styles.summary}>
      {account.map((order) => (
        <Line
          key={order.id}
          label={[orderLabel(order), order.orderName].filter(Boolean).join(' · ')}
          amount={formatCLP(balanceDue(order.total, order.amountPaid))}
        />
      ))}
      {tips.tip > 0 ? <Line label="Propina" amount={`+ ${formatCLP(tips.tip)}`} /> : null}
      <RowSeparator inset={0} />
      <Line label="Total" amount={formatCLP(total)} isStrong />
      {isTipTaken ? (
        <Text variant="caption" tone="muted">
          La propina ya no se suma: entró con lo que se cobró antes.
        </Text>
      ) : null}
    </Card>
  );
}

type LineProps = { label: string; amount: string; isStrong?: boolean };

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

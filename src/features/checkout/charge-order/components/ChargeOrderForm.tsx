import { StyleSheet, View } from 'react-native';
import { CashPaymentSection } from '@/domain/sales/payments/blocks/CashPaymentSection';
import { ChargeAmountHero } from '@/domain/sales/payments/blocks/ChargeAmountHero';
import { PaymentMethodSelector } from '@/domain/sales/payments/blocks/PaymentMethodSelector';
import { Section } from '@/domain/sales/payments/blocks/Section';
import { TipSection } from '@/domain/sales/payments/blocks/TipSection';
import { includedNote } from '@/domain/sales/payments/includedNote';
import { Text } from '@/ui';
import { space } from '@/ui/tokens';
import type { useChargeOrder } from '../useChargeOrder';

type ChargeOrderFormProps = {
  charge: ReturnType<typeof useChargeOrder>;
  label: string;
  /** Only one part of the order is charged. */
  isPart: boolean;
};

export function ChargeOrderForm({ charge, label, isPart }: ChargeOrderFormProps) {
  const { methods, selected, tips } = charge;
  return (
    // What is sent is what was in sight at the press.
    <View style={[styles.form, { pointerEvents: charge.isCharging ? 'none' : 'auto' }]}>
      <ChargeAmountHero
        boxed
        caption={`Orden ${label} · a cobrar`}
        amount={charge.total}
        note={includedNote(charge.surcharge, tips.tip)}
      />
      {!isPart && !charge.isLoading && methods.length === 0 ? (
        <Text tone="danger">
          No hay medios de pago para elegir. Revisá la conexión y volvé a abrir el cobro.
        </Text>
      ) : null}
      {isPart ? <PartNotes methodNames={methods.map(({ name }) => name)} /> : null}
      {methods.length > (selected ? 1 : 0) ? (
        <Section label="Método de pago">
          <PaymentMethodSelector
            methods={methods}
            selectedId={selected?.id ?? null}
            onSelect={charge.selectMethod}
            surchargeLabels={charge.surchargeLabels}
            onClear={charge.isMethodPicked ? charge.clearMethod : undefined}
          />
        </Section>
      ) : null}
      {tips.enabled ? (
        <Section label="Propina">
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
    </View>
  );
}

const PartNotes = ({ methodNames: [name, ...others] }: { methodNames: string[] }) => (
  <View style={styles.notes}>
    <Text variant="caption" tone="muted">
      Se cobra solo esta parte. Elegí un medio sin recargo; el reparto mantiene los importes
      confirmados de la cuenta.
    </Text>
    {name === undefined ? (
      <Text tone="danger">
        No hay medios sin recargo disponibles o aún no se pudo verificar su configuración.
      </Text>
    ) : null}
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

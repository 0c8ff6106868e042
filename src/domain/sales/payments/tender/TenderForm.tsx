import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { toDecimal } from '@/core/money/money';
import { useLasts } from '@/core/timing/useLasts';
import { Text } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { space } from '@/ui/tokens';
import { OthersChargeNote } from '../blocks/OthersChargeNote';
import { PaymentMethodSelector } from '../blocks/PaymentMethodSelector';
import { Section } from '../blocks/Section';
import { TipSection } from '../blocks/TipSection';
import { isTipAsked, isTipOffered } from './isTenderComplete';
import { TenderDetails } from './TenderDetails';
import { useMethodInSight } from './useMethodInSight';
import type { EnteredTender } from './useTender';

/** By then, people wonder where they are. */
const PATIENCE_MS = 5000;

type TenderFormProps = {
  tender: EnteredTender;
  /** What the tip's percentages are taken of. */
  base: number;
  /** With surcharge and tip. */
  total: number;
  /** Who took the order, where it was there before. */
  waiterId?: string | null;
  /** Of several bills that are paid at once, the largest: the branch's rules hold for each. */
  largestBill?: number;
  /** Leaves out the choice when there is nothing to choose. */
  hidesOnlyMethod?: boolean;
  tipLabel?: string;
  /** Where the branch has none that can be used here. */
  noMethodsText?: string;
  onScanGiftCard?: () => void;
  /** In the row of the last method, which has to be an odd one. */
  besideMethods?: ReactNode;
  /** Below the methods. */
  children?: ReactNode;
  /** Below all else; where there are two columns, in the second one. */
  lastInColumn?: ReactNode;
};

/** How one payment is made. Two columns where there is no height for one. */
export function TenderForm({
  tender,
  base,
  total,
  waiterId,
  largestBill,
  hidesOnlyMethod = false,
  tipLabel,
  noMethodsText = 'No hay medios de pago para elegir en esta sucursal.',
  onScanGiftCard,
  besideMethods,
  children,
  lastInColumn,
}: TenderFormProps) {
  useMethodInSight(tender);
  const column = useBreakpoint().isLow ? styles.half : styles.whole;
  const { methods, selected } = tender;
  const bill = toDecimal(total).minus(tender.tip).toNumber();
  const hidesMethods = hidesOnlyMethod && selected !== null && methods.length === 1;
  const isAsked = isTipAsked(tender, total);
  const tip = isTipOffered(tender, total) ? (
    <TipSection
      base={base}
      tip={tender.tip}
      isTyped={tender.isTipTyped}
      onChange={tender.setTip}
      percents={tender.tipSuggestedPercents}
      allowCustom={tender.tipAllowCustom}
      mandatory={isAsked}
    />
  ) : null;
  return (
    <>
      <OthersChargeNote amount={largestBill ?? bill} waiterId={waiterId} />
      <View style={styles.columns}>
        {!hidesMethods || children ? (
          <View style={column}>
            <Section label="Método de pago">
              <PaymentMethodSelector
                methods={methods}
                selectedId={tender.selectedMethodId}
                onSelect={tender.selectMethod}
                surchargeLabels={tender.surchargeLabels}
                onClear={tender.methodPicked ? tender.clearMethod : undefined}
                beside={besideMethods}
              />
              {methods.length === 0 ? (
                <NoMethods areKnown={tender.areMethodsKnown} text={noMethodsText} />
              ) : null}
              {children}
            </Section>
          </View>
        ) : null}
        <View style={column}>
          {tip && tipLabel ? <Section label={isAsked ? tipLabel : 'Propina'}>{tip}</Section> : tip}
          <TenderDetails tender={tender} total={total} onScanGiftCard={onScanGiftCard} />
          {lastInColumn}
        </View>
      </View>
    </>
  );
}

type NoMethodsProps = { areKnown: boolean; text: string };

function NoMethods({ areKnown, text }: NoMethodsProps) {
  const isLate = useLasts(!areKnown, PATIENCE_MS);
  if (areKnown) return <Text tone="danger">{text}</Text>;
  return isLate ? (
    <Text tone="danger">No se pudieron leer los medios de pago. Se vuelve a intentar solo.</Text>
  ) : (
    <Text tone="muted">Cargando métodos…</Text>
  );
}

const styles = StyleSheet.create({
  columns: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    rowGap: space.md,
  },
  whole: { width: '100%', gap: space.md },
  half: { width: '48.5%', gap: space.md },
});

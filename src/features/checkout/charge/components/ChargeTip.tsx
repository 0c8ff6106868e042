import { Section } from '@/domain/payments/blocks/Section';
import { TipSection } from '@/domain/payments/blocks/TipSection';
import type { PosCheckout } from '../../engine/PosCheckout';

type ChargeTipProps = { checkout: PosCheckout; base: number };

export function ChargeTip({ checkout, base }: ChargeTipProps) {
  if (!checkout.tipsEnabled) return null;
  const tip = (
    <TipSection
      base={base}
      tip={checkout.tip}
      onChange={checkout.setTip}
      percents={checkout.tipSuggestedPercents}
      allowCustom={checkout.tipAllowCustom}
      mandatory={checkout.tipMandatory}
    />
  );
  return checkout.tipMandatory ? <Section label="Propina obligatoria">{tip}</Section> : tip;
}

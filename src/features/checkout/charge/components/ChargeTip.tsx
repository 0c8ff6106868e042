/*
 * Shows the tip choices with the settings and the tip held by the checkout.
 */
import type { PosCheckout } from '@/domain/sales/checkout/PosCheckout';
import { Section } from '@/domain/sales/payments/blocks/Section';
import { TipSection } from '@/domain/sales/payments/blocks/TipSection';

type ChargeTipProps = { checkout: PosCheckout; base: number };

export function ChargeTip({ checkout, base }: ChargeTipProps) {
  // Comes before the mandatory check, so disabled tips stay hidden even if they are marked
  // mandatory.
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
  // Only a mandatory tip gets this heading around it.
  return checkout.tipMandatory ? <Section label="Propina obligatoria">{tip}</Section> : tip;
}

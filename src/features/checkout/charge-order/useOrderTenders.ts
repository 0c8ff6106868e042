import { mayCostExtra, type PaymentOccasion } from '@/domain/sales/payments/paymentBody';
import { methodInUse } from '@/domain/sales/payments/paymentMethodRules';
import { useTenderChoice } from '@/domain/sales/payments/useTenderChoice';

/** The tenders that an existing order can be charged to. A gift card's code has no field here. */
export function useOrderTenders(pickedMethodId: string | null, occasion: PaymentOccasion) {
  const { surchargeByMethodId, areSurchargesKnown, ...choice } = useTenderChoice(
    pickedMethodId,
    false,
  );
  const plain = choice.methods.filter(({ id }) => !surchargeByMethodId.has(id));
  const knownPlain = areSurchargesKnown ? plain : [];
  const methods = mayCostExtra(occasion) ? choice.methods : knownPlain;
  const selected = methodInUse(methods, pickedMethodId);
  return {
    ...choice,
    methods,
    selected,
    surchargeConfig: selected ? surchargeByMethodId.get(selected.id) : undefined,
    plainMethodId: plain[0]?.id,
  };
}

import { resolveSelectedMethod } from '@/domain/sales/payments/paymentMethodRules';
import { useTenderChoice } from '@/domain/sales/payments/useTenderChoice';

/** The tenders that an existing order can be charged to. A gift card's code has no field here. */
export function useOrderTenders(pickedMethodId: string | null, isPart: boolean) {
  const { surchargeByMethodId, areSurchargesKnown, ...choice } = useTenderChoice(
    pickedMethodId,
    false,
  );
  const plain = choice.methods.filter(({ id }) => !surchargeByMethodId.has(id));
  // A surcharge would change what the other parts of the order come to.
  const ofPart = areSurchargesKnown ? plain : [];
  const methods = isPart ? ofPart : choice.methods;
  const selected = resolveSelectedMethod(methods, pickedMethodId) ?? null;
  return {
    ...choice,
    methods,
    selected,
    surchargeConfig: selected ? surchargeByMethodId.get(selected.id) : undefined,
    plainMethodId: plain[0]?.id,
  };
}

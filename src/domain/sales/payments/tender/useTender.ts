import { useState } from 'react';
import { methodInUse } from '../../payment-methods/paymentMethodRules';
import { mayCostExtra, type PaymentOccasion, takesGiftCards } from '../paymentBody';
import { useTenderChoice } from '../useTenderChoice';
import { useTipPolicy } from '../useTipPolicy';
import { NO_TENDER, type TenderFields } from './tenderFields';
import { tenderKind } from './tenderKinds';

const NO_TYPED_TIPS =
  'Esta sucursal ya no acepta propinas de monto libre. Elegí una de las opciones.';

type TenderOptions = {
  occasion: PaymentOccasion;
  /** No method is in use before somebody picks it. */
  isAskedFor?: boolean;
  /** A reference may come with any method, even with cash. */
  alwaysTakesReference?: boolean;
};

/** One payment as people enter it, with the rules of its kind. Its fields live wherever they have to last. */
export function useTender(
  { occasion, isAskedFor = false, alwaysTakesReference = false }: TenderOptions,
  fields: TenderFields,
  enter: (changes: Partial<TenderFields>) => void,
) {
  const { pickedMethodId } = fields;
  const choice = useTenderChoice(takesGiftCards(occasion));
  const tips = useTipPolicy();
  // Switched off while a sale was open, tips have no field left that takes them back.
  const tip = tips.isSwitchedOff ? 0 : fields.tip;
  const { surchargeByMethodId, areSurchargesKnown } = choice;
  const plain = choice.methods.filter(({ id }) => !surchargeByMethodId.has(id));
  const knownPlain = areSurchargesKnown ? plain : [];
  const methods = mayCostExtra(occasion) ? choice.methods : knownPlain;
  const isChosen = pickedMethodId !== null || !isAskedFor;
  const selected = isChosen ? methodInUse(methods, pickedMethodId) : null;
  const asksFor = selected && tenderKind(selected.type).asksFor;
  const isGiftCardMethod = asksFor === 'gift card';
  const asksForReference = alwaysTakesReference || asksFor === 'reference';

  return {
    ...choice,
    methods,
    selected,
    selectedMethodId: selected?.id ?? null,
    methodName: selected?.name ?? null,
    methodPicked: selected?.id === pickedMethodId,
    selectMethod: (id: string) => enter({ pickedMethodId: id }),
    clearMethod: () => enter({ pickedMethodId: null }),
    surchargeConfig: selected ? surchargeByMethodId.get(selected.id) : undefined,
    plainMethodId: plain[0]?.id,

    isCashMethod: asksFor === 'cash',
    amountReceived: fields.amountReceived,
    setAmountReceived: (amountReceived: string) => enter({ amountReceived }),
    isGiftCardMethod,
    giftCardCode: fields.giftCardCode,
    setGiftCardCode: (giftCardCode: string) => enter({ giftCardCode }),
    asksForReference,
    alwaysTakesReference,
    reference: fields.reference,
    setReference: (reference: string) => enter({ reference }),

    tipsEnabled: tips.enabled,
    tipSuggestedPercents: tips.suggestedPercents,
    tipAllowCustom: tips.allowCustom,
    tipMandatory: tips.mandatory,
    tip,
    isTipTyped: fields.isTipTyped,
    setTip: (amount: number, isTipTyped = false) => enter({ tip: amount, isTipTyped }),
    /** Why nothing is charged with this tip, for whoever presses. */
    tipProblem: tip > 0 && fields.isTipTyped && !tips.allowCustom ? NO_TYPED_TIPS : null,

    /** What is booked: nothing that the screen doesn't ask for with this method. */
    shown: selected && {
      methodId: selected.id,
      tip,
      isGiftCard: isGiftCardMethod,
      isCash: asksFor === 'cash',
      giftCardCode: isGiftCardMethod ? fields.giftCardCode.trim() : '',
      reference: asksForReference ? fields.reference.trim() : '',
    },
  };
}

export type EnteredTender = ReturnType<typeof useTender>;

/** The same for a sheet whose payment is forgotten when it closes. */
export function useOwnTender(options: TenderOptions) {
  const [fields, setFields] = useState(NO_TENDER);
  return useTender(options, fields, (changes) => setFields((known) => ({ ...known, ...changes })));
}

import { hashKey } from '@tanstack/react-query';
import { useState } from 'react';
import { toDecimal } from '@/core/money/money';
import { methodInUse } from '../methods/paymentMethodRules';
import { asksAlways, detailsFor, mayCostExtra, type PaymentOccasion } from '../paymentBody';
import type { CreatePaymentDto } from '../types';
import { useTenderChoice } from '../useTenderChoice';
import { useTipPolicy } from '../useTipPolicy';
import { detailsOf, NO_DETAILS, OF_OTHER_METHOD, type PaymentDetails } from './paymentDetails';
import { NO_TENDER, type TenderFields } from './tenderFields';
import { tenderKind } from './tenderKinds';

const NO_TYPED_TIPS =
  'Esta sucursal ya no acepta propinas de monto libre. Elegí una de las opciones.';

type TenderOptions = {
  occasion: PaymentOccasion;
  /** No method is in use before somebody picks it. */
  isAskedFor?: boolean;
};

/** One payment as people enter it, with the rules of its kind. Its fields live wherever they have to last. */
export function useTender(
  { occasion, isAskedFor = false }: TenderOptions,
  fields: TenderFields,
  enter: (changes: Partial<TenderFields>) => void,
) {
  const { pickedMethodId } = fields;
  const choice = useTenderChoice(occasion);
  const tips = useTipPolicy();
  // Switched off while a sale was open, tips have no field left that takes them back.
  const tip = tips.isSwitchedOff ? 0 : fields.tip;
  const { surchargeByMethodId, areSurchargesKnown } = choice;
  const plain = choice.methods.filter(({ id }) => !surchargeByMethodId.has(id));
  const knownPlain = areSurchargesKnown ? plain : [];
  const methods = mayCostExtra(occasion) ? choice.methods : knownPlain;
  const isChosen = pickedMethodId !== null || !isAskedFor;
  const selected = isChosen ? methodInUse(methods, pickedMethodId) : null;
  const kind = selected && tenderKind(selected.type);
  /** What the screen asks for with this method, and nothing that was typed for another one. */
  const details = detailsFor(occasion, kind, fields);
  const ofOtherMethod = asksAlways(occasion) ? {} : OF_OTHER_METHOD;

  return {
    ...choice,
    ...fields,
    occasion,
    methods,
    selected,
    selectedMethodId: selected?.id ?? null,
    methodName: selected?.name ?? null,
    methodPicked: selected?.id === pickedMethodId,
    selectMethod(id: string) {
      enter({ pickedMethodId: id, ...(id !== selected?.id && ofOtherMethod) });
    },
    clearMethod() {
      const isOther = !isAskedFor && methodInUse(methods, null)?.id !== selected?.id;
      enter({ pickedMethodId: null, ...(isOther && ofOtherMethod) });
    },
    surchargeConfig: selected ? surchargeByMethodId.get(selected.id) : undefined,
    /** Another text once the office changes what a payment comes to, or that is read late. */
    terms: hashKey([Object.fromEntries(surchargeByMethodId), fields.tip > tip]),
    plainMethodId: plain[0]?.id,

    kind,
    details,
    isCashMethod: kind?.isCash ?? false,
    setAmountReceived: (amountReceived: string, exactFor: string | null = null) =>
      enter({ amountReceived, exactFor }),
    setGiftCardCode: (giftCardCode: string) => enter({ giftCardCode }),
    setDetails: (details: PaymentDetails) => enter(details),
    /** Puts back what somebody was paying with, unless the branch has stopped taking it. */
    enterAgain({ paymentMethodId, amount, tip = 0, amountTendered, ...begun }: Begun) {
      const method = choice.methods.find(({ id }) => id === paymentMethodId);
      if (!method) return false;
      const given = toDecimal(amountTendered ?? toDecimal(amount).plus(tip)).toFixed(0);
      const cash = tenderKind(method.type).isCash ? { amountReceived: given, exactFor: null } : {};
      const known = { ...NO_DETAILS, ...detailsOf(begun) };
      enter({ pickedMethodId: method.id, tip, isTipTyped: false, ...known, ...cash });
      return true;
    },

    tipsEnabled: tips.enabled,
    tipSuggestedPercents: tips.suggestedPercents,
    tipAllowCustom: tips.allowCustom,
    tipMandatory: tips.mandatory,
    tip,
    setTip: (amount: number, isTipTyped = false) => enter({ tip: amount, isTipTyped }),
    /** Why nothing is charged with this tip, for whoever presses. */
    tipProblem: tip > 0 && fields.isTipTyped && !tips.allowCustom ? NO_TYPED_TIPS : null,

    /** What is booked. */
    shown: selected &&
      kind && {
        methodId: selected.id,
        tip,
        isCash: kind.isCash,
        needsService: kind.needsService,
        giftCardCode: details.giftCardCode?.trim() ?? '',
        ...detailsOf(details),
      },
  };
}

type Begun = Omit<CreatePaymentDto, 'offlineId' | 'giftCardCode'>;

export type EnteredTender = ReturnType<typeof useTender>;

/** The tender of a sheet whose payment is forgotten when it closes. */
export function useOwnTender(options: TenderOptions) {
  const [fields, setFields] = useState({ ...NO_TENDER, hasTip: false, suggestedTip: 0 });
  const tender = useTender(options, fields, (changes) =>
    setFields((known) => ({ ...known, ...changes, hasTip: known.hasTip || 'tip' in changes })),
  );
  return {
    ...tender,
    /** Nobody has entered it here: it is read before it is paid, and cash that is counted already was without it. */
    terms: hashKey([tender.terms, fields.suggestedTip]),
    /** Unless somebody has chosen one meanwhile, or none. */
    suggestTip: (amount: number) =>
      setFields((known) =>
        known.hasTip ? known : { ...known, tip: amount, suggestedTip: amount },
      ),
  };
}

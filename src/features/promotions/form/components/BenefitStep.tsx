/*
 * Draws the first step: name and description, type and channel, and the discount. Each input sends
 * a partial object to `change` and shows what comes back in `fields`. The chosen type picks the
 * explanation under the chips and decides whether there is a discount section at all: FREE_ITEM
 * has none, and nothing here empties the discount it hides.
 */
import Gift from 'lucide-react-native/icons/gift';
import Percent from 'lucide-react-native/icons/percent';
import Tag from 'lucide-react-native/icons/tag';
import { valueForKind } from '@/core/text/quantity';
import {
  type DiscountType,
  describePromotionType,
  type PromotionType,
  type SalesChannel,
} from '@/domain/sales/promotions/promotion';
import { Callout, ChipGroup, FormSection, MoneyTextField, QuantityField, TextField } from '@/ui';
import type { StepProps } from './stepProps';

/**
 * A type added here also needs its own case in `Conditions`, which otherwise shows just the
 * minimum order amount, and a place in the `of` lists of the schema rules that concern it.
 */
const TYPES: { value: PromotionType; label: string }[] = [
  { value: 'ORDER_DISCOUNT', label: 'Descuento en la compra' },
  { value: 'ITEM_DISCOUNT', label: 'Descuento en productos' },
  { value: 'BUY_X_GET_Y', label: 'Compra y recibe' },
  { value: 'FREE_ITEM', label: 'Regalo por compra' },
  { value: 'CUSTOM', label: 'Personalizada' },
];

/**
 * Typing the values as SalesChannel refuses a misspelt one, but doesn't notice one left out.
 */
const CHANNELS: { value: SalesChannel; label: string }[] = [
  { value: 'BOTH', label: 'Local y Online' },
  { value: 'POS', label: 'Solo Local' },
  { value: 'COMMERCE', label: 'Solo Online' },
];

/**
 * Changing the kind sends the kind and the value passed through `valueForKind` in a single change,
 * so the new kind isn't paired with the old text in between. The schema caps PERCENT at 100 and
 * leaves FIXED uncapped: 150 is refused as a percentage and accepted as an amount.
 */
const DISCOUNT_TYPES: { value: DiscountType; label: string }[] = [
  { value: 'PERCENT', label: 'Porcentaje %' },
  { value: 'FIXED', label: 'Monto fijo $' },
];

/** What the promotion gives. */
export const BenefitStep = ({ fields, change }: StepProps) => (
  <>
    <FormSection icon={Tag} title="Datos">
      <TextField
        label="Nombre*"
        placeholder="Ej. 2x1 empanadas"
        value={fields.name}
        onChangeText={(name) => change({ name })}
      />
      <TextField
        label="Descripción"
        placeholder="Opcional"
        multiline
        style={{ height: 64 }}
        value={fields.description}
        onChangeText={(description) => change({ description })}
      />
    </FormSection>
    <FormSection icon={Gift} title="¿Qué querés ofrecer?">
      <ChipGroup
        scroll
        collapseOnSelect
        label="Tipo"
        value={fields.type}
        options={TYPES}
        onChange={(type) => change({ type })}
      />
      <Callout title="Así funciona" description={describePromotionType(fields.type)} />
      <ChipGroup
        scroll
        collapseOnSelect
        label="Canal"
        value={fields.salesChannel}
        options={CHANNELS}
        onChange={(salesChannel) => change({ salesChannel })}
      />
    </FormSection>
    {fields.type === 'FREE_ITEM' ? null : (
      <FormSection icon={Percent} title="Descuento">
        <ChipGroup
          collapseOnSelect
          label="Tipo de descuento"
          value={fields.discountType}
          options={DISCOUNT_TYPES}
          onChange={(discountType) =>
            change({
              discountType,
              discountValue: valueForKind(discountType, fields.discountValue),
            })
          }
        />
        <DiscountValue fields={fields} change={change} />
      </FormSection>
    )}
  </>
);

function DiscountValue({ fields: { type, discountType, discountValue }, change }: StepProps) {
  // Shared by both inputs, so that either kind writes to the same `discountValue`.
  const field = {
    label: type === 'BUY_X_GET_Y' ? 'Descuento al regalo (100% = gratis)' : 'Valor del descuento',
    placeholder: '0',
    value: discountValue,
    onChangeText: (value: string) => change({ discountValue: value }),
  };
  // Two different components: switching the kind mounts a new input, which therefore can't keep
  // any state of its own from the old one.
  return discountType === 'FIXED' ? (
    <MoneyTextField {...field} />
  ) : (
    <QuantityField {...field} unit="%" />
  );
}

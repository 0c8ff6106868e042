/*
 * Lets the user choose the type of product and, where that type carries a price itself, how it is
 * charged and for how much. The parent holds the values: each control sends a partial change up
 * and shows the result once it comes back through the fields. The chosen type decides what else is
 * drawn, from a hint when there is none to a callout about later steps for variants and combos.
 */
import Tag from 'lucide-react-native/icons/tag';
import { AllBranchesNote } from '@/domain/branches/AllBranchesNote';
import { MEASURE_UNITS, priceFieldLabel } from '@/domain/catalog/products/sellModes';
import type { ProductType, SellBy } from '@/domain/catalog/products/types';
import { Callout, ChipGroup, FormSection, MoneyTextField, Text } from '@/ui';
import { hasDirectPrice, type ProductFields } from '../productFields';

type ProductPricingStepProps = {
  fields: ProductFields;
  change: (changes: Partial<ProductFields>) => void;
  onSubmit: () => void;
  isNew: boolean;
};

/**
 * hasDirectPrice is false for a null type, so before a choice only the chips and the hint are
 * drawn. For a BUNDLE, isNew decides: while true, the price field, the branch note and the callout
 * all appear; once false, only the callout is left, because a stored combo has its price on its
 * own page.
 */
export function ProductPricingStep({ fields, change, onSubmit, isNew }: ProductPricingStepProps) {
  const { productType } = fields;
  return (
    <FormSection icon={Tag} title="Forma de venta y precio">
      <ChipGroup
        label="Tipo de producto"
        align="center"
        borderWidth={1}
        value={productType}
        options={TYPES}
        onChange={(type) => change({ productType: type })}
        collapseOnSelect
        initialExpanded={productType === null}
      />
      {productType === null ? (
        <Text variant="caption" tone="muted">
          Elige cómo se vende este producto para configurar su precio.
        </Text>
      ) : null}
      {hasDirectPrice(fields) ? (
        <DirectPrice fields={fields} change={change} onSubmit={onSubmit} />
      ) : null}
      {productType === 'BUNDLE' && isNew ? (
        <MoneyTextField
          label="Precio del combo"
          placeholder="0"
          value={fields.price}
          onChangeText={(price) => change({ price })}
          onSubmitEditing={onSubmit}
        />
      ) : null}
      {hasDirectPrice(fields) || (productType === 'BUNDLE' && isNew) ? (
        <AllBranchesNote text="Vale en todas las sucursales sin precio propio." />
      ) : null}
      {productType === 'VARIANTED' || productType === 'BUNDLE' ? (
        <Callout
          title={NEXT_STEPS[productType].title}
          description={`${NEXT_STEPS[productType].parts} se configuran ${
            isNew ? 'después de crear el producto' : 'en su sección'
          }, desde su detalle.`}
        />
      ) : null}
    </FormSection>
  );
}

/**
 * While sellMode is null the chips start open, no hint is shown and the price label falls back to
 * the one for UNIT. With WEIGHT and g, the hint asks for "el precio por g" and the unit chips
 * appear. Changing the mode sends sellMode alone, so the unit isn't reset when the user leaves
 * WEIGHT.
 */
function DirectPrice({
  fields: { sellMode, measureUnit, price },
  change,
  onSubmit,
}: Omit<ProductPricingStepProps, 'isNew'>) {
  return (
    <>
      <ChipGroup
        label="Cómo se cobra"
        align="center"
        borderWidth={1}
        value={sellMode}
        options={SELL_MODES}
        onChange={(mode) => change({ sellMode: mode })}
        collapseOnSelect
        initialExpanded={sellMode === null}
      />
      {sellMode ? (
        <Text variant="caption" tone="muted">
          {sellMode === 'WEIGHT'
            ? `Ingresá el precio por ${measureUnit}. Al vender, indicás el peso o la cantidad medida.`
            : MODE_HINTS[sellMode]}
        </Text>
      ) : null}
      {sellMode === 'WEIGHT' ? (
        <ChipGroup
          label="Unidad de medida"
          borderWidth={1}
          value={measureUnit}
          options={MEASURE_UNITS.map((unit) => ({ value: unit, label: unit }))}
          onChange={(unit) => change({ measureUnit: unit })}
        />
      ) : null}
      <MoneyTextField
        label={priceFieldLabel(sellMode ?? 'UNIT', measureUnit)}
        placeholder="0"
        value={price}
        onChangeText={(text) => change({ price: text })}
        onSubmitEditing={onSubmit}
      />
    </>
  );
}

/**
 * The satisfies clause checks each value against ProductType, while as const keeps the literal
 * types that the chips pass to onChange.
 */
const TYPES = [
  { value: 'SIMPLE', label: 'Producto simple' },
  { value: 'VARIANTED', label: 'Con variantes' },
  { value: 'BUNDLE', label: 'Combo' },
  { value: 'SERVICE', label: 'Servicio' },
] as const satisfies readonly { value: ProductType; label: string }[];

const SELL_MODES = [
  { value: 'UNIT', label: 'Por unidad' },
  { value: 'WEIGHT', label: 'Por peso/medida' },
  { value: 'OPEN', label: 'Precio abierto' },
] as const satisfies readonly { value: SellBy; label: string }[];

/**
 * WEIGHT has no entry because its hint is built with the current unit. DirectPrice tests for it
 * first, which leaves only UNIT and OPEN as keys; a further mode needs an entry here.
 */
const MODE_HINTS = {
  UNIT: 'El mismo precio por cada unidad vendida.',
  OPEN: 'El cajero ingresa el importe en cada venta. Podés dejar un precio sugerido.',
} as const;

/**
 * Each parts text opens a sentence that goes on with "se configuran", so it needs a capital letter
 * and a plural subject. A new VARIANTED product reads "Las variantes y sus precios se configuran
 * después de crear el producto, desde su detalle."
 */
const NEXT_STEPS = {
  VARIANTED: {
    title: 'Siguiente paso: agregar variantes',
    parts: 'Las variantes y sus precios',
  },
  BUNDLE: { title: 'Siguiente paso: armar el combo', parts: 'Las partes del combo' },
} as const;

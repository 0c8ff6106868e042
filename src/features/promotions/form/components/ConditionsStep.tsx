/*
 * Draws the second step, whose inputs depend on the type of promotion. `Conditions` picks the set,
 * and Products, Categories and Count each tie one key of the form values to an input, writing back
 * through `change`. The same `productIds` and `categoryIds` serve as the discounted goods of
 * ITEM_DISCOUNT and as the triggers of FREE_ITEM.
 */
import ListChecks from 'lucide-react-native/icons/list-checks';
import { useAllCategories } from '@/domain/catalog/categories/categoryQueries';
import { useAllProducts } from '@/domain/catalog/products/productQueries';
import { FormSection, MoneyTextField, QuantityField, Text } from '@/ui';
import type { PromotionFormValues } from '../promotionValues';
import { MultiSelectField } from './MultiSelectField';
import type { StepProps } from './stepProps';

/** When the promotion applies. */
export const ConditionsStep = (props: StepProps) => (
  <FormSection icon={ListChecks} title="¿Cuándo se aplica?">
    <Conditions {...props} />
  </FormSection>
);

function Conditions(props: StepProps) {
  const { fields, change } = props;
  switch (fields.type) {
    case 'ITEM_DISCOUNT':
      return (
        <>
          <Categories {...props} label="Categorías" />
          <Products {...props} name="productIds" label="Productos" />
          <Count {...props} name="minQuantity" label="Cantidad mínima" placeholder="Opcional" />
        </>
      );
    // The placeholder 1 is what a blank quantity is sent as.
    case 'BUY_X_GET_Y':
      return (
        <>
          <Products {...props} name="buyProductIds" label="Productos que compra el cliente" />
          <Count {...props} name="buyQuantity" label="Cantidad a comprar" placeholder="1" />
          <Products {...props} name="getProductIds" label="Productos que recibe con el beneficio" />
          <Count {...props} name="getQuantity" label="Cantidad de regalo" placeholder="1" />
        </>
      );
    // Products and categories are triggers here and may both stay empty: the gift then comes with
    // any purchase, which ScheduleStep warns about. The free product itself is required by the
    // schema.
    case 'FREE_ITEM':
      return (
        <>
          <Text variant="caption" tone="muted">
            Disparador (qué activa el regalo)
          </Text>
          <Products {...props} name="productIds" label="Productos que activan el regalo" />
          <Categories {...props} label="Categorías que activan el regalo" />
          <Count
            {...props}
            name="minQuantity"
            label="Cantidad mínima para activar el regalo"
            placeholder="Opcional"
          />
          <Text variant="caption" tone="muted">
            Regalo
          </Text>
          <Products {...props} name="freeProductIds" label="Producto(s) gratis" />
          <Count {...props} name="freeQuantity" label="Cantidad gratis" placeholder="1" />
        </>
      );
    // ORDER_DISCOUNT and CUSTOM end up here.
    default:
      return (
        <MoneyTextField
          label="Mínimo de orden"
          placeholder="0 = sin mínimo"
          value={fields.minOrderAmount}
          onChangeText={(minOrderAmount) => change({ minOrderAmount })}
        />
      );
  }
}

/**
 * Maps each key to itself when its value fits and to `never` otherwise; indexing by all keys then
 * leaves a union of those that fit. `NamesOf<string>` keeps `buyQuantity` and drops `productIds`.
 */
type NamesOf<Value> = {
  [Name in keyof PromotionFormValues]: PromotionFormValues[Name] extends Value ? Name : never;
}[keyof PromotionFormValues];

/**
 * Returns a new array and leaves the form's own untouched. From ['a', 'b'], toggling 'a' gives
 * ['b'] and toggling 'c' gives ['a', 'b', 'c'].
 */
const toggled = (ids: readonly string[], id: string) =>
  ids.includes(id) ? ids.filter((one) => one !== id) : [...ids, id];

/**
 * A missing `isActive` counts as offered; only an explicit false withdraws the entry. Withdrawn
 * entries stay among the options because the field needs their names for pills already chosen.
 */
const toOption = ({ id, name, isActive }: { id: string; name: string; isActive?: boolean }) => ({
  value: id,
  label: name,
  isOffered: isActive !== false,
});

/**
 * The pattern leaves out the first letter so that it fits both `productIds` and `buyProductIds`.
 */
type ProductsProps = StepProps & {
  name: Extract<NamesOf<readonly string[]>, `${string}roductIds`>;
  label: string;
};

/**
 * `onRetry` is passed only after a loading error, because MultiSelectField shows its failure note
 * whenever it receives one. While there is no data, `options` stays undefined, which is not the
 * same as an empty catalogue.
 */
function Products({ fields, change, name, label }: ProductsProps) {
  const { data, isLoadingError, refetch } = useAllProducts();
  return (
    <MultiSelectField
      label={label}
      value={fields[name]}
      options={data?.items.map(toOption)}
      onRetry={isLoadingError ? () => void refetch() : undefined}
      addPlaceholder="Agregar producto"
      onToggle={(id) => change({ [name]: toggled(fields[name], id) })}
    />
  );
}

/**
 * Here `data` is the list itself, while products come wrapped in `items`.
 */
function Categories({ fields: { categoryIds }, change, label }: StepProps & { label: string }) {
  const { data, isLoadingError, refetch } = useAllCategories();
  return (
    <MultiSelectField
      label={label}
      value={categoryIds}
      options={data?.map(toOption)}
      onRetry={isLoadingError ? () => void refetch() : undefined}
      addPlaceholder="Agregar categoría"
      onToggle={(id) => change({ categoryIds: toggled(categoryIds, id) })}
    />
  );
}

type CountProps = StepProps & {
  name: Extract<NamesOf<string>, `${string}Quantity`>;
  label: string;
  placeholder: string;
};

/**
 * The count stays as typed text; `countRule` in the schema judges it later.
 */
const Count = ({ fields, change, name, ...texts }: CountProps) => (
  <QuantityField
    {...texts}
    unit="unidades"
    value={fields[name]}
    onChangeText={(count) => change({ [name]: count })}
  />
);

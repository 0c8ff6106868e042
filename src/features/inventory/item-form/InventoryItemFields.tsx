/*
 * Draws one of the three sections of the item form: identity, stock, or cost and reorder warning.
 * The values live with the caller; the fields report their changes as partial updates, and the
 * keyboard's submit calls onSubmit. isNew decides what is offered: a code and an opening quantity
 * for a new item, visibility for an existing one.
 */
import Barcode from 'lucide-react-native/icons/barcode';
import Bell from 'lucide-react-native/icons/bell';
import Boxes from 'lucide-react-native/icons/boxes';
import Tag from 'lucide-react-native/icons/tag';
import { costProblem } from '@/domain/stock/inventory/costProblem';
import {
  Callout,
  FormCollapsible,
  FormSection,
  MoneyTextField,
  QuantityField,
  SwitchRow,
  Text,
  TextField,
} from '@/ui';
import type { ItemFields } from './itemFields';
import { UnitField } from './UnitField';

type SectionProps = {
  fields: ItemFields;
  /**
   * Gets just what changed, such as { name }, so the owner of the fields must merge it into the
   * rest.
   */
  change: (changes: Partial<ItemFields>) => void;
  isNew: boolean;
  onSubmit: () => void;
};

type InventoryItemFieldsProps = SectionProps & {
  /** By its place among `INVENTORY_FORM_SECTIONS`. */
  section: number;
};

export function InventoryItemFields({ section, ...props }: InventoryItemFieldsProps) {
  if (section === 0) return <ItemData {...props} />;
  // Any number but 0 and 1 shows the cost section, so these numbers must follow the order of
  // INVENTORY_FORM_SECTIONS.
  return section === 1 ? <ItemStock {...props} /> : <ItemCost {...props} />;
}

/**
 * The code is optional and starts folded away. If it already holds text when the section mounts,
 * for instance on coming back to this step, it starts open, so that a typed code isn't hidden.
 */
const ItemData = ({ fields, change, isNew, onSubmit }: SectionProps) => (
  <FormSection icon={Tag} title="¿Qué vas a controlar?">
    <TextField
      label="Nombre*"
      placeholder="Ej. Harina o queso"
      value={fields.name}
      onChangeText={(name) => change({ name })}
      onSubmitEditing={onSubmit}
    />
    <UnitField value={fields.unit} onChange={(unit) => change({ unit })} />
    {isNew ? (
      <FormCollapsible
        icon={Barcode}
        title="Código interno · opcional"
        defaultOpen={fields.sku !== ''}
      >
        <TextField
          label="SKU"
          placeholder="Ej. HAR-001"
          autoCapitalize="characters"
          value={fields.sku}
          onChangeText={(sku) => change({ sku })}
          onSubmitEditing={onSubmit}
        />
      </FormCollapsible>
    ) : null}
    <Text variant="caption" tone="muted">
      Usá la misma unidad al registrar entradas y recetas. Por ejemplo: stock en kg y recetas en g,
      con conversión al agregar ingredientes.
    </Text>
  </FormSection>
);

/**
 * The quantity can be typed only while the item is being created. For an existing one a callout
 * points to movements instead, because editing these data leaves the stored quantity alone. The
 * switch for the opening count is offered in both cases.
 */
const ItemStock = ({ fields, change, isNew, onSubmit }: SectionProps) => (
  <FormSection icon={Boxes} title={isNew ? '¿Cuánto tienes ahora?' : 'Movimientos de existencias'}>
    {isNew ? (
      <>
        <QuantityField
          label={withUnit('Existencias iniciales', fields)}
          placeholder="0"
          unit={fields.unit}
          inParts
          value={fields.quantityOnHand}
          onChangeText={(quantityOnHand) => change({ quantityOnHand })}
          onSubmitEditing={onSubmit}
        />
        <Text variant="caption" tone="muted">
          Inventario compartido del negocio. Después de crearlo, las cantidades cambian desde
          entradas y ajustes para conservar su historial.
        </Text>
      </>
    ) : (
      <Callout
        title="Las existencias se cambian con movimientos"
        description="Desde el detalle podés registrar entradas, mermas o corregir el conteo. Editar estos datos no cambia la cantidad guardada."
      />
    )}
    <SwitchRow
      label="Contar al abrir caja"
      hint="Para insumos limitados del día, como panes o porciones preparadas."
      value={fields.requiresOpeningCount}
      onValueChange={(requiresOpeningCount) => change({ requiresOpeningCount })}
    />
  </FormSection>
);

/**
 * The cost is checked on each render, so its error follows the typing. Its label names the unit,
 * "Costo por kg", or "Costo por unidad" while the unit is blank. Switching an existing item to
 * hidden brings up a warning, since recipes that contain it go on consuming it.
 */
const ItemCost = ({ fields, change, isNew, onSubmit }: SectionProps) => (
  <FormSection icon={Bell} title="Costo y aviso de reposición">
    <MoneyTextField
      label={`Costo por ${fields.unit.trim() || 'unidad'}`}
      placeholder="Opcional"
      allowDecimals
      value={fields.unitCost}
      error={costProblem(fields.unitCost)}
      onChangeText={(unitCost) => change({ unitCost })}
      onSubmitEditing={onSubmit}
    />
    <Text variant="caption" tone="muted">
      Es el costo de compra, no el precio de venta. Se usa para valorizar existencias y recetas.
    </Text>
    <QuantityField
      label={withUnit('Avisar al llegar a', fields)}
      placeholder="Opcional"
      unit={fields.unit}
      inParts
      value={fields.reorderPoint}
      onChangeText={(reorderPoint) => change({ reorderPoint })}
      onSubmitEditing={onSubmit}
    />
    {isNew ? null : (
      <>
        <SwitchRow
          label="Visible en inventario"
          value={fields.isActive}
          onValueChange={(isActive) => change({ isActive })}
        />
        {fields.isActive ? null : (
          <Callout
            variant="warning"
            title="Las recetas siguen consumiéndolo"
            description="Ocultarlo del listado no corta el descuento de las recetas existentes. Para dejar de usarlo, quitá el ingrediente de esas recetas."
          />
        )}
      </>
    )}
  </FormSection>
);

/**
 * The label "Avisar al llegar a" with the unit " kg " gives "Avisar al llegar a (kg)"; a blank
 * unit gives the bare label, without empty brackets. The withUnit of '@/core/text/quantity' is
 * another function, which takes a quantity and a unit.
 */
const withUnit = (label: string, { unit }: ItemFields) =>
  unit.trim() ? `${label} (${unit.trim()})` : label;

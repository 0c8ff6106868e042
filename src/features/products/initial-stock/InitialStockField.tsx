/*
 * Lets the user choose between no stock control, counting units and a recipe, then explains what
 * the choice leads to. The parent owns both the choice and the quantity, and decides with two
 * flags which choices are on offer. When a flag takes away the current choice, the field hides
 * what belongs to it and reports null to the parent.
 */
import { useEffect } from 'react';
import { View } from 'react-native';
import { Callout, ChipGroup, QuantityField } from '@/ui';
import { useProblemFocus } from '@/ui/text/useProblemFocus';
import { space } from '@/ui/tokens';

export type StockChoice = 'none' | 'units' | 'recipe';

type InitialStockFieldProps = {
  /** Null until somebody has chosen, which counts as "none". */
  value: StockChoice | null;
  /**
   * The parent must store the null it is given here. As long as it keeps a choice that is no
   * longer offered, the effect calls again after each render.
   */
  onChange: (value: StockChoice | null) => void;
  /**
   * Kept apart from the choice: this field doesn't clear it when the choice changes.
   */
  quantity: string;
  setQuantity: (text: string) => void;
  canUnits: boolean;
  canRecipe: boolean;
  /** About the quantity. */
  error: string | null;
};

/** Asks whether, and how, the stock of something new is to be counted. */
export function InitialStockField({
  value,
  onChange,
  quantity,
  setQuantity,
  canUnits,
  canRecipe,
  error,
}: InitialStockFieldProps) {
  // "none" is offered whatever the flags say, so the list is never empty.
  const options = CHOICES.filter(
    (choice) =>
      choice.value === 'none' ||
      (choice.value === 'units' && canUnits) ||
      (choice.value === 'recipe' && canRecipe),
  );
  // With the value "recipe" and canRecipe false, the options lack it and this is true. Null is
  // excluded, as it means that nothing is chosen and there is nothing to take back.
  const isGone = value !== null && !options.some((choice) => choice.value === value);
  // What was chosen for another way of selling doesn't come back with it.
  useEffect(() => {
    // This runs after rendering because it changes the parent's state. It needs no dependency
    // list: once the value is null, isGone is false and the calls stop.
    if (isGone) onChange(null);
  });
  const quantityField = useProblemFocus(error);
  return (
    <View style={{ gap: space.md }}>
      <ChipGroup
        label="¿Quieres controlar cuánto queda?"
        value={value}
        options={options}
        onChange={onChange}
        borderWidth={1}
        borderStyle="dashed"
        collapseOnSelect
        initialExpanded={value === null}
      />
      {value === 'units' && canUnits ? (
        <QuantityField
          ref={quantityField}
          label="¿Cuántas unidades tienes?"
          placeholder="Ej. 24"
          unit="unidad"
          value={quantity}
          onChangeText={setQuantity}
          error={error ?? undefined}
        />
      ) : null}
      {value && !isGone ? <Callout {...CONSEQUENCES[value]} /> : null}
    </View>
  );
}

const CHOICES = [
  { value: 'none', label: 'No por ahora' },
  { value: 'units', label: 'Tengo unidades disponibles' },
  { value: 'recipe', label: 'Lo preparo con ingredientes' },
] as const;

/**
 * Keyed by the same values as the choices, so a new choice needs a text here too.
 */
const CONSEQUENCES = {
  none: {
    title: 'Puedes configurarlo después',
    description:
      'El producto se guardará sin control de existencias. Podrás activarlo cuando lo necesites.',
  },
  units: {
    title: 'Estas unidades se descontarán al vender',
    description: 'Se registrarán en el inventario compartido del negocio, que usan sus sucursales.',
  },
  recipe: {
    title: 'Siguiente paso: armar la receta',
    description:
      'Después de guardar podrás agregar los ingredientes y definir cuánto consume cada venta.',
  },
} as const;

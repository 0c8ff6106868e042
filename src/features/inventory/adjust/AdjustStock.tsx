/*
 * Draws the sheet that changes the stock of one ingredient, either by an amount added or
 * subtracted or by a count of what is there. useAdjustStockForm holds the fields and does the
 * saving; this component picks the texts for the mode and direction and locks the fields while a
 * save runs.
 */
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useInventoryItem } from '@/domain/stock/inventory/inventoryQueries';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { Button, ChipGroup, FailureNote, FormSheet, QuantityField, Text, TextField } from '@/ui';
import { StockAnchor } from './StockAnchor';
import { useAdjustStockForm } from './useAdjustStockForm';

type AdjustStockProps = {
  item: InventoryItem;
  onClose: () => void;
};

export function AdjustStock({ item, onClose }: AdjustStockProps) {
  // The item passed in serves until the query has data. From then on name, quantity and unit come
  // from the query, so a unit changed elsewhere can reach the open form.
  const { data: latest = item } = useInventoryItem(item.id, true);
  const form = useAdjustStockForm(latest, onClose);
  const { fields, change, direction, unit, failure, isPending, save } = form;
  // Without this permission the fields can still be filled in, but the button is disabled and the
  // keyboard's submit does nothing.
  const mayAdjust = useCan(PERMISSIONS.INVENTORY_ADJUST);
  // A count hides the choices of direction and type and gives the quantity field no minus handler.
  // In the other mode a minus switches the direction to subtract.
  const isCount = fields.mode === 'count';
  const texts = isCount ? COUNT_TEXTS : ADJUST_TEXTS[direction];
  return (
    <FormSheet title="Ajustar stock" onClose={onClose}>
      <Text variant="subtitle">{latest.name}</Text>
      <StockAnchor quantity={latest.quantityOnHand} unit={latest.unit} />
      <ChipGroup
        value={fields.mode}
        options={MODES}
        disabled={isPending}
        onChange={(mode) => change({ mode })}
      />
      {isCount ? null : (
        <>
          <ChipGroup
            label="¿Sumar o restar?"
            value={direction}
            options={DIRECTIONS}
            disabled={isPending}
            onChange={form.setDirection}
          />
          <ChipGroup
            label="Tipo de movimiento"
            value={fields.type}
            options={TYPES}
            disabled={isPending}
            onChange={(type) => change({ type })}
          />
        </>
      )}
      <QuantityField
        label={`${texts.label} (${unit})`}
        placeholder="Ej. 3"
        unit={unit}
        inParts
        editable={!isPending}
        value={fields.amount}
        onMinus={isCount ? undefined : () => form.setDirection('subtract')}
        onChangeText={(amount) => change({ amount })}
        onSubmitEditing={mayAdjust ? save : undefined}
      />
      <Text variant="caption" tone="muted">
        {texts.hint}
      </Text>
      <TextField
        label="Nota"
        placeholder="Opcional (motivo)"
        editable={!isPending}
        value={fields.note}
        onChangeText={(note) => change({ note })}
        onSubmitEditing={mayAdjust ? save : undefined}
      />
      <FailureNote failure={failure} />
      <Button title="Guardar ajuste" loading={isPending} disabled={!mayAdjust} onPress={save} />
    </FormSheet>
  );
}

/**
 * These constants are read when the component renders, after the module has been evaluated, so
 * they can stand below it.
 */
const MODES = [
  { value: 'adjust', label: 'Ajustar (+/−)' },
  { value: 'count', label: 'Conteo real' },
] as const;

const DIRECTIONS = [
  { value: 'add', label: '+ Sumar' },
  { value: 'subtract', label: '− Restar' },
] as const;

/**
 * The chosen type also decides which direction shows: waste starts at subtract, a manual
 * adjustment at add.
 */
const TYPES = [
  { value: 'MANUAL_ADJUSTMENT', label: 'Ajuste manual' },
  { value: 'WASTE_WRITE_OFF', label: 'Merma' },
] as const;

const COUNT_TEXTS = {
  label: 'Cantidad contada',
  hint: 'Poné lo que contaste; el sistema calcula el ajuste contra el stock actual.',
};

/**
 * The keys must match the values of DIRECTIONS, because the chosen direction is the index into
 * this record.
 */
const ADJUST_TEXTS = {
  add: { label: 'Cuánto sumar', hint: 'Se SUMA al stock actual. El +/− lo elegís arriba.' },
  subtract: { label: 'Cuánto restar', hint: 'Se RESTA del stock actual. El +/− lo elegís arriba.' },
} as const;

/*
 * Sets up a variant that is sold as it was bought, counted in units. All fields edit one shared
 * draft, resale, and a single button saves it. Without a linked item the panel asks for the
 * starting stock; with one it shows the item's stock instead, and adds links to its movements and
 * suppliers.
 */
import { router } from 'expo-router';
import SlidersHorizontal from 'lucide-react-native/icons/sliders-horizontal';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { hasIngredients } from '@/domain/stock/recipes/hasIngredients';
import { ItemSuppliersSection } from '@/domain/stock/suppliers/links/ItemSuppliersSection';
import {
  Button,
  Callout,
  FailureNote,
  FormCollapsible,
  MoneyTextField,
  QuantityField,
  RowSeparator,
  SwitchRow,
  TextField,
} from '@/ui';
import type { VariantStockState } from '../useVariantStock';
import { VariantStockHero } from './VariantStockHero';

export function ResalePanel({ stock }: { stock: VariantStockState }) {
  const { backing, resale } = stock;
  // Blocks only a new link. A variant that already has its unit item keeps the form, even if it
  // has ingredients too.
  if (!backing && hasIngredients(stock)) {
    return (
      <Callout
        variant="warning"
        title="Esta presentación tiene una receta"
        description="Revisá y quitá sus ingredientes antes de vincular stock unitario, para evitar descontar unidades e ingredientes a la vez."
      />
    );
  }
  // The starting quantity is asked for only before the item exists. The unit shown beside the
  // quantities comes from the draft, so it follows what is typed in "Unidad" before it is saved.
  return (
    <>
      {backing ? (
        <VariantStockHero item={backing} unit={resale.unit} />
      ) : (
        <QuantityField
          label="Stock inicial"
          placeholder="0"
          unit={resale.unit}
          inParts
          value={resale.initialQuantity}
          onChangeText={(initialQuantity) => resale.change({ initialQuantity })}
        />
      )}
      <TextField
        label="Unidad"
        placeholder="unidad"
        autoCapitalize="none"
        value={resale.unit}
        onChangeText={(unit) => resale.change({ unit })}
      />
      <ResaleExtras resale={resale} />
      <Button
        title={backing ? 'Guardar configuración' : 'Activar control por unidades'}
        loading={resale.isPending}
        disabled={!stock.mayManage}
        onPress={resale.save}
      />
      <FailureNote failure={stock.failure} />
      {backing ? <BackingItemLinks item={backing} unit={resale.unit} /> : null}
    </>
  );
}

/**
 * These fields write to the same draft as those above, each passing just its own key to change.
 * Nothing is saved here: the button of ResalePanel does that, whether the section is open or
 * folded.
 */
const ResaleExtras = ({ resale }: { resale: VariantStockState['resale'] }) => (
  <FormCollapsible icon={SlidersHorizontal} title="Costo, alertas y conteo · opcional">
    <MoneyTextField
      label="Costo unitario"
      placeholder="Opcional"
      value={resale.unitCost}
      onChangeText={(unitCost) => resale.change({ unitCost })}
    />
    <QuantityField
      label="Punto de reorden"
      placeholder="Opcional"
      unit={resale.unit}
      inParts
      value={resale.reorderPoint}
      onChangeText={(reorderPoint) => resale.change({ reorderPoint })}
    />
    <SwitchRow
      label="Contar al abrir caja"
      hint="Producto limitado: al abrir la primera caja del día se pregunta cuánto hay."
      value={resale.requiresOpeningCount}
      onValueChange={(requiresOpeningCount) => resale.change({ requiresOpeningCount })}
    />
  </FormCollapsible>
);

/**
 * Shown only with a linked item, because both the inventory page and the list of suppliers are
 * found by its id.
 */
const BackingItemLinks = ({ item, unit }: { item: InventoryItem; unit: string }) => (
  <>
    <Button
      title="Ver existencias y registrar movimientos"
      variant="secondary"
      onPress={() => router.navigate({ pathname: '/inventory/[id]', params: { id: item.id } })}
    />
    <RowSeparator inset={0} />
    <ItemSuppliersSection itemId={item.id} unit={unit} />
  </>
);

/*
 * Shows the recipe of a product, one variant at a time: its ingredients with their costs, the
 * margin summary, and the way to add or edit a line. useRecipeCosting holds the chosen variant and
 * the queries, while this sheet holds only which line is open. Choosing a variant changes the id
 * that the recipe and cost queries are read with. Pressing a cost row or the footer button sets
 * the open line, and CostingLineSheet then appears on top. A combo gets other texts and no margin
 * summary, because its recipe covers only extras.
 */
import ChefHat from 'lucide-react-native/icons/chef-hat';
import Plus from 'lucide-react-native/icons/plus';
import { Fragment, useState } from 'react';
import { View } from 'react-native';
import { CatalogSetupIntro } from '@/domain/catalog/forms/CatalogSetupIntro';
import type { Product } from '@/domain/catalog/products/types';
import { PausedDeduction } from '@/domain/stock/recipes/PausedDeduction';
import { RECIPE_EMPTY_HINT } from '@/domain/stock/recipes/recipeTexts';
import type { RecipeLine } from '@/domain/stock/recipes/types';
import { useDetour } from '@/shell/useDetour';
import { Button, Callout, FormSheet, RowSeparator, SheetFooter, StateView } from '@/ui';
import { colors, space } from '@/ui/tokens';
import { isCombo } from '../productMargins';
import { CostingLineSheet } from './CostingLineSheet';
import { CostRow } from './components/CostRow';
import { CostSummary } from './components/CostSummary';
import { VariantChips } from './components/VariantChips';
import { useRecipeCosting } from './useRecipeCosting';

/**
 * Only these three fields are needed: the id for the queries, the name for the title, the type to
 * tell a combo.
 */
type RecipeEditorSheetProps = {
  product: Pick<Product, 'id' | 'name' | 'productType'>;
  onClose: () => void;
};

/** What the forms of a product are made of, what that costs, and which price pays for it. */
export function RecipeEditorSheet({ product, onClose }: RecipeEditorSheetProps) {
  const costing = useRecipeCosting(product.id);
  // variants is the whole query, with its error state and refetch, while variant is the one on
  // show. That one is undefined until the list is read, and also when the product has none.
  const { variants, variant, variantId, cost, lines } = costing;
  // A combo's own recipe may be just a bag, so setting its cost against the sale price would show
  // a margin far above the real one.
  const ofCombo = isCombo(product);
  // Null means that no line sheet is open, 'new' that one is being added, and a line that it is
  // being edited. The line kept here is as it was when pressed, so it goes through latestOf before
  // it reaches the sheet.
  const [edited, setEdited] = useState<RecipeLine | 'new' | null>(null);
  // Going to the inventory hides this sheet through visible instead of calling onClose, so the
  // recipe is not closed by the detour.
  const { isAway, leaveFor } = useDetour();
  return (
    <FormSheet
      fullScreen
      visible={!isAway}
      title={product.name}
      footer={
        <View style={{ paddingHorizontal: space.lg }}>
          <SheetFooter surface={colors.dockSurface}>
            <Button
              title="Agregar ingrediente"
              leading={<Plus size={18} color={colors.text} />}
              disabled={!costing.mayAdd}
              onPress={() => setEdited('new')}
            />
          </SheetFooter>
        </View>
      }
      sheets={
        edited && variantId ? (
          <CostingLineSheet
            variantId={variantId}
            line={edited === 'new' ? undefined : costing.latestOf(edited)}
            items={costing.items}
            onClose={() => setEdited(null)}
            onLeave={() => leaveFor('/inventory/stock')}
          />
        ) : null
      }
      onClose={onClose}
    >
      <CatalogSetupIntro icon={ChefHat} {...(ofCombo ? COMBO_INTRO : INTRO)} />
      {variants.isLoadingError ? (
        <Callout
          variant="warning"
          title="No se pudieron cargar las presentaciones"
          description="Actualizá para poder elegir a cuál corresponde la receta."
          action={{ label: 'Reintentar', onPress: () => void variants.refetch() }}
        />
      ) : null}
      {variants.data?.length === 0 ? (
        <Callout
          title="Primero configurá una presentación"
          description="La receta pertenece a una presentación del producto. Agregala desde el producto y después cargá sus ingredientes."
        />
      ) : null}
      <VariantChips
        variants={variants.data ?? []}
        chosenId={variantId}
        onChoose={costing.chooseVariant}
      />
      {variant ? <PausedDeduction key={variant.id} variant={variant} /> : null}
      {cost && lines.length > 0 && !ofCombo ? <CostSummary cost={cost} /> : null}
      {variants.isLoadingError ? null : (
        <StateView
          loading={costing.isLoading}
          error={costing.hasFailed}
          onRetry={costing.readAgain}
          skeletonRows={3}
          empty={!cost?.breakdown.length}
          emptyIcon={ChefHat}
          emptyLabel={ofCombo ? NO_EXTRAS : RECIPE_EMPTY_HINT}
        >
          <View>
            {cost?.breakdown.map((row, index) => (
              <Fragment key={row.inventoryItemId}>
                {index > 0 ? <RowSeparator inset={0} /> : null}
                <CostRow
                  row={row}
                  ingredient={costing.ingredientOf(row)}
                  onPress={() => {
                    // The rows come from the cost breakdown and the lines from the recipe, which
                    // are two separate queries joined by the inventory item's id.
                    const line = costing.lineOf(row.inventoryItemId);
                    // The two can differ for a moment, for instance when the costs are read and
                    // the recipe is not. Without its line there is nothing to edit, so the press
                    // does nothing.
                    if (!line) return;
                    setEdited(line);
                    // Reads the recipe and its costs again while the sheet opens, in case they
                    // changed elsewhere. The sheet doesn't wait for it.
                    costing.readAgain();
                  }}
                />
              </Fragment>
            ))}
          </View>
        </StateView>
      )}
    </FormSheet>
  );
}

const INTRO = {
  title: 'Ingredientes de esta presentación',
  description:
    'Agregá los insumos y cuánto usás para preparar una unidad. El costo depende de los costos registrados de cada insumo.',
};

/**
 * Takes the place of INTRO for a combo, whose parts are deducted through their own recipes.
 */
const COMBO_INTRO = {
  title: 'Lo que trae el combo se descuenta solo',
  description:
    'Cada venta descuenta los ingredientes de sus productos, según la receta de cada uno. Agregá acá solo lo que se suma por ser combo, como la bolsa.',
};

/**
 * The empty label for a combo, where having no lines is a normal state and not a task left to do.
 */
const NO_EXTRAS = 'Si el combo no suma nada propio, como una bolsa, no hay que cargar nada.';

import { Callout } from '@/ui';
import { LinkedVariantPicker } from '../LinkedVariantPicker';
import { OptionRecipeSection } from '../OptionRecipeSection';

type OptionStockProps = {
  /** Missing while the option isn't saved. */
  optionId?: string;
  linkedVariantId: string;
  onLink: (variantId: string) => void;
  onUsePrice: (price: string) => void;
};

/** An option takes its stock from a variant, or from a recipe of its own. */
export const OptionStock = ({
  optionId,
  linkedVariantId,
  onLink,
  onUsePrice,
}: OptionStockProps) => (
  <>
    <LinkedVariantPicker value={linkedVariantId} onChange={onLink} onUsePrice={onUsePrice} />
    {linkedVariantId ? (
      <Callout
        title="Usa el inventario de la presentación vinculada"
        description="No se usa una receta propia de esta opción mientras el vínculo esté activo. Desvincúlala para revisar su receta propia."
      />
    ) : optionId ? (
      <OptionRecipeSection optionId={optionId} />
    ) : (
      <Callout
        title="Guarda primero esta opción"
        description="Después podrás definir qué ingredientes consume cuando se elige."
      />
    )}
  </>
);

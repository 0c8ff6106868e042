/*
 * Shows a chip for each variant with the chosen one marked, and nothing for fewer than two, as
 * there is then no choice to make.
 */
import type { ProductVariant } from '@/domain/catalog/products/types';
import { Chip, ChipRow } from '@/ui';

type VariantChipsProps = {
  variants: readonly ProductVariant[];
  chosenId: string;
  onChoose: (id: string) => void;
};

export const VariantChips = ({ variants, chosenId, onChoose }: VariantChipsProps) =>
  variants.length > 1 ? (
    <ChipRow>
      {variants.map(({ id, name }) => (
        <Chip key={id} label={name} active={id === chosenId} onPress={() => onChoose(id)} />
      ))}
    </ChipRow>
  ) : null;

import { useState } from 'react';
import { formatCLP } from '@/core/money/money';
import type { Product } from '@/domain/catalog/products/types';
import { computeLinePrice } from '@/domain/orders/linePrice';
import { QuantityField, Text } from '@/ui';
import { DialogTotal } from './components/DialogTotal';
import { ProductConfigurationSheet } from './ProductConfigurationSheet';
import { ProductFooterButton } from './ProductFooterButton';
import { ProductNotesField } from './ProductNotesField';
import { readWeight } from './readWeight';
import { useAnswerOnce } from './useAnswerOnce';

type WeightDialogProps = {
  product: Product;
  /** The weight is as it was typed, not rounded, and so is the comment. */
  onConfirm: (quantity: number, notes: string) => void;
  onClose: () => void;
  initialQuantity?: number;
  initialNotes?: string;
  editing?: boolean;
};

/** How much of a product that is sold by weight. */
export function WeightDialog({
  product,
  onConfirm,
  onClose,
  initialQuantity,
  initialNotes = '',
  editing = false,
}: WeightDialogProps) {
  const [text, setText] = useState(String(initialQuantity ?? ''));
  const [notes, setNotes] = useState(initialNotes);
  const answer = useAnswerOnce(onConfirm);
  const unit = product.measureUnit ?? 'un';
  const weight = readWeight(text);
  const confirm = () => weight !== null && answer(weight, notes);
  return (
    <ProductConfigurationSheet
      title={editing ? `Editar · ${product.name}` : product.name}
      onClose={onClose}
      footer={
        <ProductFooterButton
          title={editing ? 'Guardar' : 'Agregar'}
          disabled={weight === null}
          onPress={confirm}
        />
      }
    >
      <Text variant="caption" tone="muted">
        {`${formatCLP(product.defaultPrice)} por ${unit}`}
      </Text>
      <QuantityField
        label={`Cantidad (${unit})`}
        placeholder="Ej. 0,350"
        // Also what is sold in a unit that nobody named is weighed.
        unit={product.measureUnit ?? 'kg'}
        isWeighed
        autoFocus
        value={text}
        onChangeText={setText}
        onSubmitEditing={confirm}
      />
      <DialogTotal
        amount={weight === null ? null : computeLinePrice(product.defaultPrice, [], weight)}
      />
      <ProductNotesField value={notes} onChange={setNotes} />
    </ProductConfigurationSheet>
  );
}

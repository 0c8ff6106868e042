/*
 * Asks for a weight and hands it on with the wishes. The typed text is the state, and the weight
 * is read from it on each render. While it can't be read it is null, which disables the button,
 * leaves the total without an amount and stops the confirmation.
 */
import { useState } from 'react';
import type { Product } from '@/domain/catalog/products/types';
import { type DishWishes, wishesOf } from '@/domain/orders/dishWishes';
import { computeLinePrice } from '@/domain/orders/linePrice';
import { DialogTotal } from './components/DialogTotal';
import { ProductConfigurationSheet } from './ProductConfigurationSheet';
import { ProductFooterButton } from './ProductFooterButton';
import { readWeight } from './readWeight';
import { useAnswerOnce } from './useAnswerOnce';
import { WeightField } from './WeightField';
import { WishFields } from './WishFields';

type WeightDialogProps = {
  product: Product;
  /** The weight is as it was typed, not rounded, and so is what is written. */
  onConfirm: (quantity: number, wishes: DishWishes) => void;
  onClose: () => void;
  initialQuantity?: number;
  initialWishes?: Partial<DishWishes>;
  editing?: boolean;
};

/** How much of a product that is sold by weight. */
export function WeightDialog({
  product,
  onConfirm,
  onClose,
  initialQuantity,
  initialWishes,
  editing = false,
}: WeightDialogProps) {
  // String writes a decimal point, so a line of 0.35 starts as "0.35", although the placeholder
  // has a comma. Such a line can be saved unchanged because readWeight takes that form, too.
  const [text, setText] = useState(String(initialQuantity ?? ''));
  const [wishes, setWishes] = useState(wishesOf(initialWishes));
  const answer = useAnswerOnce(onConfirm);
  const weight = readWeight(text);
  // The keyboard's submit key calls this as well and isn't disabled with the button, so the check
  // for null is needed here. It compares with null because a plain truth test would also drop a 0.
  const confirm = () => weight !== null && answer(weight, wishes);
  return (
    <ProductConfigurationSheet
      title={editing ? `Editar · ${product.name}` : product.name}
      onClose={onClose}
      footer={
        <ProductFooterButton editing={editing} disabled={weight === null} onPress={confirm} />
      }
    >
      <WeightField
        price={product.defaultPrice}
        measureUnit={product.measureUnit}
        value={text}
        autoFocus
        onChangeText={setText}
        onSubmitEditing={confirm}
      />
      <DialogTotal
        amount={weight === null ? null : computeLinePrice(product.defaultPrice, [], weight)}
      />
      <WishFields wishes={wishes} onChange={setWishes} />
    </ProductConfigurationSheet>
  );
}

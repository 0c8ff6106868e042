/*
 * Asks for a price and hands it on with the wishes, after a PIN where one is needed. The typed
 * text is the source of the amount: it is read anew on each render, and the total, the button and
 * the approval follow from it. The button and the keyboard's submit key both go through the
 * approval, which confirms or lets the PIN panel take the place of the fields. The panel then
 * confirms in turn.
 */
import { useState } from 'react';
import { toDecimal } from '@/core/money/money';
import type { Product } from '@/domain/catalog/products/types';
import { type DishWishes, wishesOf } from '@/domain/orders/dishWishes';
import { DialogTotal } from './components/DialogTotal';
import { OpenPriceField } from './OpenPriceField';
import { PriceApprovalPanel } from './PriceApprovalPanel';
import { ProductConfigurationSheet } from './ProductConfigurationSheet';
import { ProductFooterButton } from './ProductFooterButton';
import { readOpenPrice } from './readOpenPrice';
import { useAnswerOnce } from './useAnswerOnce';
import { usePriceApproval } from './usePriceApproval';
import { WishFields } from './WishFields';

type OpenPriceDialogProps = {
  product: Product;
  /** In whole pesos, and approved where that was needed. */
  onConfirm: (amount: number, wishes: DishWishes) => void;
  onClose: () => void;
  /**
   * Fills the field and also goes to the approval: a line at 4500 can be raised to 5000 without a
   * PIN, but not lowered to 500.
   */
  initialAmount?: number;
  initialWishes?: Partial<DishWishes>;
  editing?: boolean;
};

/** The price of a product that has none of its own. */
export function OpenPriceDialog({
  product,
  onConfirm,
  onClose,
  initialAmount,
  initialWishes,
  editing = false,
}: OpenPriceDialogProps) {
  // A missing amount starts as empty text, while 0 is written as "0".
  const [text, setText] = useState(
    initialAmount === undefined ? '' : toDecimal(initialAmount).toFixed(0),
  );
  // Text and wishes are kept above the switch between fields and panel, so they survive a
  // cancelled PIN.
  const [wishes, setWishes] = useState(wishesOf(initialWishes));
  const answer = useAnswerOnce(onConfirm);
  const amount = readOpenPrice(text);
  const approval = usePriceApproval(amount, initialAmount);
  const confirm = () => amount !== null && answer(amount, wishes);
  const press = () => approval.whenApproved(confirm);
  return (
    <ProductConfigurationSheet
      title={editing ? `Editar · ${product.name}` : product.name}
      onClose={onClose}
      footer={
        approval.pinPhase === 'idle' ? (
          <ProductFooterButton
            editing={editing}
            needsApproval={approval.needsApproval}
            disabled={amount === null}
            onPress={press}
          />
        ) : null
      }
    >
      {approval.pinPhase === 'idle' ? (
        <>
          <OpenPriceField value={text} autoFocus onChangeText={setText} onSubmitEditing={press} />
          <DialogTotal amount={amount} />
          <WishFields wishes={wishes} onChange={setWishes} />
        </>
      ) : (
        <PriceApprovalPanel productName={product.name} approval={approval} onApproved={confirm} />
      )}
    </ProductConfigurationSheet>
  );
}

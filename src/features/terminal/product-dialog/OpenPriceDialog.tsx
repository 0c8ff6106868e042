import { useState } from 'react';
import { toDecimal } from '@/core/money/money';
import type { Product } from '@/domain/catalog/products/types';
import { type DishWishes, wishesOf } from '@/domain/orders/dishWishes';
import { ApprovalPinPanel } from '@/domain/sales/approvals/ApprovalPinPanel';
import { priceText } from '@/domain/sales/approvals/approvedTexts';
import { MoneyTextField, Text } from '@/ui';
import { DialogTotal } from './components/DialogTotal';
import { ProductConfigurationSheet } from './ProductConfigurationSheet';
import { ProductFooterButton } from './ProductFooterButton';
import { useAnswerOnce } from './useAnswerOnce';
import { useOpenPriceForm } from './useOpenPriceForm';
import { WishFields } from './WishFields';

type OpenPriceDialogProps = {
  product: Product;
  /** In whole pesos, and approved where that was needed. */
  onConfirm: (amount: number, wishes: DishWishes) => void;
  onClose: () => void;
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
  const [wishes, setWishes] = useState(wishesOf(initialWishes));
  const answer = useAnswerOnce(onConfirm);
  const form = useOpenPriceForm(
    (amount) => answer(amount, wishes),
    initialAmount === undefined ? '' : toDecimal(initialAmount).toFixed(0),
  );
  const verb = editing ? 'guardar' : 'agregar';
  const title = editing ? 'Guardar' : 'Agregar';
  return (
    <ProductConfigurationSheet
      title={editing ? `Editar · ${product.name}` : product.name}
      onClose={onClose}
      footer={
        form.pinPhase === 'idle' ? (
          <ProductFooterButton
            title={form.needsApproval ? `Autorizar y ${verb}` : title}
            disabled={!form.valid}
            onPress={form.handleAdd}
          />
        ) : null
      }
    >
      {form.pinPhase === 'idle' ? (
        <>
          <Text variant="caption" tone="muted">
            Precio abierto — ingresá el monto
          </Text>
          <MoneyTextField
            label="Monto (CLP)"
            placeholder="Ej. 5000"
            autoFocus
            value={form.text}
            onChangeText={form.setText}
            onSubmitEditing={form.handleAdd}
          />
          <DialogTotal amount={form.valid ? form.amount : null} />
          <WishFields wishes={wishes} onChange={setWishes} />
        </>
      ) : (
        <ApprovalPinPanel
          action="POS_OVERRIDE_PRICE"
          subtitle="Precio abierto: un gerente debe autorizar con su PIN."
          subject={priceText(product.name, form.amount)}
          isVerifying={form.pinPhase === 'verifying'}
          error={form.pinError}
          onSubmit={form.submitPin}
          onCancel={form.cancelPin}
        />
      )}
    </ProductConfigurationSheet>
  );
}

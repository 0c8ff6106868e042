import { useState } from 'react';
import { toDecimal } from '@/core/money/money';
import type { Product } from '@/domain/catalog/products/types';
import { ApprovalPinPanel } from '@/domain/sales/approvals/ApprovalPinPanel';
import { priceText } from '@/domain/sales/approvals/approvedTexts';
import { MoneyTextField, Text } from '@/ui';
import { DialogTotal } from './components/DialogTotal';
import { ProductConfigurationSheet } from './ProductConfigurationSheet';
import { ProductFooterButton } from './ProductFooterButton';
import { ProductNotesField } from './ProductNotesField';
import { useAnswerOnce } from './useAnswerOnce';
import { useOpenPriceForm } from './useOpenPriceForm';

type OpenPriceDialogProps = {
  product: Product;
  /** In whole pesos, and approved where that was needed. */
  onConfirm: (amount: number, notes: string) => void;
  onClose: () => void;
  initialAmount?: number;
  initialNotes?: string;
  editing?: boolean;
};

/** The price of a product that has none of its own. */
export function OpenPriceDialog({
  product,
  onConfirm,
  onClose,
  initialAmount,
  initialNotes = '',
  editing = false,
}: OpenPriceDialogProps) {
  const [notes, setNotes] = useState(initialNotes);
  const answer = useAnswerOnce(onConfirm);
  const form = useOpenPriceForm(
    (amount) => answer(amount, notes),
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
          <ProductNotesField value={notes} onChange={setNotes} />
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

/*
 * Shows one of four sheets while a cart is saved without payment, testing them in a fixed order:
 * the created pickup, the PIN for pickups, the discount approval, and last the form. useSaveOrder
 * does the saving and hands a created pickup back through setPickup. The hook is called here,
 * above all the returns, so saving.mode is still there to read when a PIN sheet has taken the
 * place of the form.
 */
import { useState } from 'react';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import type { PosOrder } from '@/domain/orders/types';
import { ApprovalPinSheet } from '@/domain/sales/approvals/ApprovalPinSheet';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { Button, PosBottomSheet, SheetFooter } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { CheckoutSheet } from '../CheckoutSheet';
import { DiscountApprovalSheet } from '../DiscountApprovalSheet';
import { PickupCreated } from './components/PickupCreated';
import { SaveOrderFooter } from './components/SaveOrderFooter';
import { SaveOrderForm } from './components/SaveOrderForm';
import type { SaveMode } from './saveModes';
import { type CartToSave, useSaveOrder } from './useSaveOrder';

/**
 * Each phrase ends the subtitle of the discount sheet: mode 'encargo' gives "...el PIN de un
 * gerente para crear el encargo."
 */
const SAVING: Record<SaveMode, string> = {
  cuenta: 'guardar la cuenta',
  encargo: 'crear el encargo',
  delivery: 'crear el delivery',
};

/** One sheet: the form, then a manager's PIN where one is needed, then the code of a pickup. */
export function SaveOrderFaces({ checkout, print, onClose, onDone }: CartToSave) {
  const settings = useBranchSettings(useCurrentBranchId()).data;
  // Stays null until the save calls setPickup with an order; from then on the first branch below
  // wins over the other sheets.
  const [pickup, setPickup] = useState<PosOrder | null>(null);
  const saving = useSaveOrder({ checkout, settings, print, onPickup: setPickup, onDone, onClose });
  const { pickupPin } = saving;
  const { isLow } = useBreakpoint();
  // One line with a typed price is enough, and an empty cart gives false. It only adds a sentence
  // to the pickup PIN's subtitle.
  const hasTypedPrice = useActiveOrderStore((cart) => cart.items.some((line) => line.isOpenPrice));

  // The order already exists here, so the close control and the button both end with onDone, not
  // onClose.
  if (pickup) {
    const done = <Button title="Listo" onPress={onDone} />;
    return (
      <PosBottomSheet
        visible
        title="Encargo creado"
        onClose={onDone}
        // On a turned phone the code needs all the room.
        footer={isLow ? undefined : <SheetFooter>{done}</SheetFooter>}
      >
        <PickupCreated order={pickup} print={print} />
        {isLow ? done : null}
      </PosBottomSheet>
    );
  }
  if (pickupPin.isAsking) {
    return (
      <ApprovalPinSheet
        {...pickupPin.panel}
        action="ONLINE_ORDER_APPROVE"
        subtitle={`Esta sucursal exige que un gerente autorice los encargos.${hasTypedPrice ? ' Este tiene un precio ingresado a mano.' : ''}`}
      />
    );
  }
  // The asker is compared with 'save' so that an approval asked for elsewhere in the checkout does
  // not open this sheet.
  if (checkout.approvalAsker === 'save') {
    return (
      <DiscountApprovalSheet
        checkout={checkout}
        subtitle={`El descuento aplicado necesita el PIN de un gerente para ${SAVING[saving.mode]}.`}
        onResumed={onDone}
      />
    );
  }
  return (
    <CheckoutSheet
      title="Guardar pedido"
      description="Elegí cómo dejar esta orden sin cobrar"
      // Whoever left meanwhile could change the cart that is being sent.
      onClose={() => checkout.isProcessing || onClose()}
      footer={<SaveOrderFooter checkout={checkout} saving={saving} />}
    >
      <SaveOrderForm saving={saving} isSaving={checkout.isProcessing} />
    </CheckoutSheet>
  );
}

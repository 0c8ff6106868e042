import { type ReactNode, useState } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import type { Product } from '@/domain/catalog/products/types';
import type { DraftItem } from '@/domain/orders/types';
import { PartyNotesAtTable } from '@/domain/room/reservations/PartyNotes';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { cartGuest } from '@/domain/sales/cart/cartGuest';
import { DiscountSheet } from '@/domain/sales/discounts/DiscountSheet';
import { FormSheet, SheetBackPill, SheetFooter } from '@/ui';
import { space } from '@/ui/tokens';
import { LineEditDialogs } from '../product-dialog/LineEditDialogs';
import { CartFooterActions } from './CartFooterActions';
import { CartTotals } from './CartTotals';
import { orderStepTitle } from './cartSteps';
import { CustomerPickerSheet } from './customer/CustomerPickerSheet';
import { DroppedBenefitsNote } from './DroppedBenefitsNote';
import { CartStepDetails } from './details/CartStepDetails';
import { CartItemsList } from './lines/CartItemsList';
import { ItemNoteSheet } from './lines/ItemNoteSheet';
import { MoneyOnCartNote } from './MoneyOnCartNote';
import { OrderStepIndicator } from './OrderStepIndicator';
import { PromotionsNote } from './PromotionsNote';
import { RoundFooter } from './RoundFooter';
import { UnfinishedCartNotes } from './UnfinishedCartNotes';
import { useJoinedAccount } from './useJoinedAccount';
import type { useLineEditFlow } from './useLineEditFlow';
import { useModeChoice } from './useModeChoice';
import type { useOrderFlow } from './useOrderFlow';

/** A turned phone: beside steps and totals that stay in sight there is no room for the lines. */
const LOW_WINDOW = 480;

type CartSheetProps = {
  visible: boolean;
  flow: ReturnType<typeof useOrderFlow>;
  lineEdit: ReturnType<typeof useLineEditFlow>;
  /** Those of the terminal. */
  products: readonly Product[];
  /** The checkout is at work. */
  isProcessing: boolean;
  onConfirmRound: () => void;
  onCancelRound: () => void;
  onCharge: () => void;
  onSave: () => void;
  onClose: () => void;
  /** Those of checkout. */
  sheets: ReactNode;
};

/** What is sold, and then how it is eaten, where and by whom. */
export function CartSheet({
  visible,
  flow,
  lineEdit,
  products,
  isProcessing,
  onConfirmRound,
  onCancelRound,
  onCharge,
  onSave,
  onClose,
  sheets,
}: CartSheetProps) {
  const isEmpty = useActiveOrderStore((cart) => cart.items.length === 0);
  const round = useActiveOrderStore((cart) => cart.attachedOrder);
  const maySeeAddress = useCan('CUSTOMERS_VIEW');
  const guest = useActiveOrderStore((cart) => cartGuest(cart, maySeeAddress));
  const joinedAccount = useJoinedAccount();
  const tableId = useActiveOrderStore((cart) => cart.place.tableId);
  const mode = useModeChoice(isEmpty);
  const [upper, setUpper] = useState<'discount' | 'customer' | DraftItem | null>(null);
  const step = round ? 'items' : flow.step;
  const isLow = useWindowDimensions().height < LOW_WINDOW;
  const totals =
    isEmpty || round ? null : <CartTotals onEditDiscount={() => setUpper('discount')} />;
  /** On a turned phone, a footer that grows covers the lines. */
  const notes = tableId ? (
    <PartyNotesAtTable tableId={tableId} orderName={round?.orderName} />
  ) : null;
  const closeUpper = () => setUpper(null);
  const openCustomer = () => setUpper('customer');

  return (
    <FormSheet
      losesNothing
      visible={visible}
      fullScreen
      title={orderStepTitle(step, Boolean(round))}
      description={[guest, joinedAccount?.orderName].filter(Boolean).join(' · ')}
      headerLeft={
        step === 'details' ? (
          <SheetBackPill label="Volver a la orden" onPress={flow.goToItems} />
        ) : undefined
      }
      headerAccessory={
        !round && !isLow && <OrderStepIndicator current={step} onGoTo={flow.goToItems} />
      }
      // The mode that is missing may be out of sight.
      scrollResetKey={`${step} ${mode.isFlagged}`}
      footer={
        <View style={{ paddingHorizontal: space.lg }}>
          <SheetFooter>
            {/* Read late, they move nothing that somebody is about to press. */}
            {isLow ? null : notes}
            {isEmpty || round ? null : <PromotionsNote products={products} />}
            {isLow ? null : totals}
            {round ? (
              <RoundFooter
                isEmpty={isEmpty}
                isProcessing={isProcessing}
                onConfirm={onConfirmRound}
                onCancel={onCancelRound}
              />
            ) : (
              <CartFooterActions
                step={step}
                isEmpty={isEmpty}
                isModeChosen={mode.isChosen}
                showsTotal={isLow}
                onNeedMode={mode.flag}
                onGoToDetails={flow.goToDetails}
                onCharge={onCharge}
                onSave={onSave}
              />
            )}
          </SheetFooter>
        </View>
      }
      onBack={step === 'details' ? flow.goToItems : undefined}
      // What stood on the cart must not be there again when it opens for the next order.
      onClose={() => {
        closeUpper();
        lineEdit.close();
        onClose();
      }}
      sheets={
        <>
          {upper === 'discount' && <DiscountSheet onClose={closeUpper} />}
          {upper === 'customer' && <CustomerPickerSheet onClose={closeUpper} />}
          {typeof upper === 'object' && upper && (
            <ItemNoteSheet line={upper} onClose={closeUpper} />
          )}
          <LineEditDialogs flow={lineEdit} />
          {sheets}
        </>
      }
    >
      <UnfinishedCartNotes />
      {/* A charge that is under way is no earlier one, and draws nothing that its own sheet covers. */}
      {round || isProcessing ? null : <MoneyOnCartNote onCharge={onCharge} onSave={onSave} />}
      {round ? null : <DroppedBenefitsNote />}
      {/* Below the lines, an allergy would be out of sight. */}
      {isLow ? notes : null}
      {step === 'items' ? (
        // A round is sent from here: what was changed meanwhile would go with the lines that it clears.
        <View style={{ pointerEvents: isProcessing ? 'none' : 'auto' }}>
          <CartItemsList lineEdit={lineEdit} onEditNote={setUpper} />
        </View>
      ) : (
        <CartStepDetails mode={mode} onOpenCustomer={openCustomer} onSave={onSave} />
      )}
      {isLow ? totals : null}
    </FormSheet>
  );
}

import { type ReactNode, useEffect, useEffectEvent } from 'react';
import { useNavCommand } from '@/core/navigation/navCommands';
import { addToast } from '@/core/notices/addToast';
import { useSteady } from '@/core/timing/useSteady';
import type { Product } from '@/domain/catalog/products/types';
import { onSaleEndedElsewhere, useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { emptyCart } from '@/domain/sales/checkout/given-up/giveUpCart';
import type { PosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { shellStore } from '@/shell/shellStore';
import { SheetBackPill } from '@/ui';
import { CartSheet } from './CartSheet';
import { OrderStepIndicator } from './OrderStepIndicator';
import { useFreeUnitsInForce } from './useFreeUnitsInForce';
import { useLineEditFlow } from './useLineEditFlow';
import { useOrderFlow } from './useOrderFlow';
import { usePricesOfBranch } from './usePricesOfBranch';

/** Charging and saving happen on top of the cart. */
export type OrderSheet = 'cart' | 'charge' | 'save' | null;

/** What the cart gives the charge sheet. */
type ChargeSheetFrame = {
  headerLeft: ReactNode;
  headerAccessory: ReactNode;
  /** To the step before. */
  onBack: () => void;
  onClose: () => void;
  /** The sale is made. */
  onDone: () => void;
};

/** What the cart gives the sheet that saves an open tab, a pickup or a delivery. */
type SaveSheetFrame = {
  /** Back to the cart. */
  onClose: () => void;
  /** The order is saved. */
  onDone: () => void;
};

type TerminalOrderSheetsProps = {
  orderSheet: OrderSheet;
  setOrderSheet: (sheet: OrderSheet) => void;
  /** Those of the terminal: a line can be changed while its product is among them. */
  products: readonly Product[];
  checkout: Pick<PosCheckout, 'isProcessing' | 'error' | 'setTip'>;
  onConfirmRound: () => void;
  onCancelRound: () => void;
  /** Connects the printers while the cashier still looks at the cart. */
  warmPrinters: () => void;
  chargeSheet: (frame: ChargeSheetFrame) => ReactNode;
  saveSheet: (frame: SaveSheetFrame) => ReactNode;
};

/** The way of an order, from the cart to checkout and back. */
export function TerminalOrderSheets({
  orderSheet,
  setOrderSheet,
  products,
  checkout: { isProcessing, error, setTip },
  onConfirmRound,
  onCancelRound,
  warmPrinters,
  chargeSheet,
  saveSheet,
}: TerminalOrderSheetsProps) {
  const isEmpty = useActiveOrderStore((cart) => cart.items.length === 0);
  const flow = useOrderFlow(isEmpty);
  const lineEdit = useLineEditFlow(products);
  useFreeUnitsInForce();
  usePricesOfBranch();
  const isOpen = orderSheet !== null;

  const warm = useEffectEvent(warmPrinters);
  useEffect(() => {
    if (isOpen) warm();
  }, [isOpen]);
  useNavCommand('pos.clear', emptyCart);

  const leave = () => setOrderSheet(null);
  /** The next customer asks for something else. */
  function endSale() {
    shellStore.getState().closeSearch();
    leave();
  }
  const endHere = useEffectEvent(() => {
    flow.goToItems();
    leave();
    addToast({
      title: 'Esta venta terminó en otra ventana',
      description: 'Ahí se cobró, se guardó o se vació el carrito.',
      color: 'warning',
      // Whoever works in the other window sees it once they come back.
      timeout: 0,
    });
  });
  useEffect(() => (isOpen ? onSaleEndedElsewhere(() => endHere()) : undefined), [isOpen]);
  const isCharged = orderSheet === 'charge' || orderSheet === 'save';
  /** Why a press has left nothing to charge, as when an earlier one had paid for it after all. */
  const whyEmpty = isCharged && isEmpty && !isProcessing ? error : null;
  const endEmpty = useEffectEvent((description: string) => {
    flow.goToItems();
    leave();
    addToast({ title: 'El carrito quedó vacío', description, color: 'warning', timeout: 0 });
  });
  useEffect(() => {
    if (whyEmpty) endEmpty(whyEmpty);
  }, [whyEmpty]);
  // Whoever left while an order is sent would not hear whether it was made, and could change the cart
  // that is emptied after it.
  const exitFlow = useSteady(() => {
    if (isProcessing) return;
    setTip(0);
    flow.goToItems();
    leave();
  });
  const backToCart = useSteady((step: typeof flow.step) => {
    if (isProcessing) return;
    // A round has none, and its cart still has to say why it wasn't sent.
    if (!useActiveOrderStore.getState().attachedOrder) setTip(0);
    if (step === 'items') flow.goToItems();
    setOrderSheet('cart');
  });
  const backToDetails = () => backToCart('details');
  // Apart from the sheet that they are for, which is drawn at each step of a charge.
  const headerLeft = <SheetBackPill label="Volver a los detalles" onPress={backToDetails} />;
  const headerAccessory = (
    <OrderStepIndicator
      current="charge"
      onGoTo={(step) => backToCart(step === 'items' ? 'items' : 'details')}
    />
  );

  return (
    <CartSheet
      visible={isOpen}
      flow={flow}
      lineEdit={lineEdit}
      products={products}
      isProcessing={isProcessing}
      onConfirmRound={onConfirmRound}
      onCancelRound={onCancelRound}
      onCharge={() => setOrderSheet('charge')}
      onSave={() => setOrderSheet('save')}
      onClose={exitFlow}
      sheets={
        <>
          {orderSheet === 'charge' &&
            chargeSheet({
              headerLeft,
              headerAccessory,
              onBack: backToDetails,
              onClose: exitFlow,
              onDone: endSale,
            })}
          {orderSheet === 'save' &&
            saveSheet({ onClose: () => backToCart(flow.step), onDone: endSale })}
        </>
      }
    />
  );
}

/*
 * Turns the current cart into the request for a delivery or pickup order. It first refuses a blank
 * address, then waits for service and for the account search, and only then looks up the seller,
 * the sale record and the cart. Problems are thrown as SaleProblem, before any order data is
 * built.
 */
import type { CreatePosOrderDto } from '@/domain/orders/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { EMPTY_CART } from '@/domain/sales/cart/storedCart';
import { typedNote } from '@/domain/sales/cart/typedNote';
import { accountSearched } from '@/domain/sales/cart/useLoyaltyAutoIdentifier';
import { discountProblem } from '@/domain/sales/checkout/begin/discountProblem';
import { findSeller } from '@/domain/sales/checkout/begin/findSeller';
import { needService } from '@/domain/sales/checkout/offline/needService';
import { saleOnScreen } from '@/domain/sales/checkout/on-screen/saleOnScreen';
import { cartOrderDto, type Delivery } from '@/domain/sales/checkout/order/cartOrderDto';
import { forgetSale, saleAt } from '@/domain/sales/checkout/sale-record/currentSale';
import type { SaleProgress } from '@/domain/sales/checkout/sale-record/types';
import { SaleProblem } from '@/domain/sales/SaleProblem';

/** The cart as an order that is paid when the customer gets it. Without delivery, it is picked up. */
export async function assembleAwaitedOrder(delivery?: Delivery): Promise<CreatePosOrderDto> {
  // Without delivery the left side is undefined, so a pickup passes; an address of "   " trims to
  // '' and is refused before any waiting.
  if (delivery?.address.trim() === '') throw new SaleProblem('Ingresá la dirección de entrega.');
  await needService('Necesitás conexión para crear un encargo o delivery.');
  await accountSearched();
  const seller = findSeller();
  // With an orderId set and both paid flags false, the record is forgotten and saleAt is asked
  // again. A paid or part-paid sale is returned as it stands.
  const takeUp = () => {
    const sale = saleAt(seller);
    if (!isOpenAccount(sale)) return sale;
    forgetSale();
    return saleAt(seller);
  };
  const problem = discountProblem(takeUp());
  if (problem) throw new SaleProblem(problem);
  const sale = saleOnScreen(takeUp) ?? takeUp();
  // Read after the awaits, so a cart edited during the wait goes out as it is now.
  const cart = useActiveOrderStore.getState();
  const diningMode = delivery ? 'DELIVERY' : 'TAKEAWAY';
  const { place } = EMPTY_CART;
  const loyaltyIdentifier = sale.createdWith?.loyaltyIdentifier;
  const extras = { delivery, loyaltyIdentifier };
  const notes = typedNote(cart);
  // The later keys win over the spread cart: its own place gives way to the one in EMPTY_CART, and
  // its dining mode to the one chosen above.
  return cartOrderDto(sale.cartId, { ...cart, place, notes, diningMode }, seller, extras);
}

/** Left by a charge that failed, or saved with another address or fee. It gives way to the new one. */
const isOpenAccount = ({ orderId, isPaid, isPartPaid }: SaleProgress) =>
  orderId !== null && !isPaid && !isPartPaid;

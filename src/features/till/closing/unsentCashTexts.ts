import type Decimal from 'decimal.js';
import { formatCLP } from '@/core/money/money';
import { accountTitle } from '@/domain/sales/cart/accountName';
import { DISCARDED_SALES } from '@/domain/till/isClosingUnchecked';
import type { UnheardAccount } from './useUnheardAccounts';

/** For whoever compares the closing with the drawer later. */
export const noteOfUnsentCash = (found: Decimal, setAside: Decimal) =>
  setAside.isZero()
    ? null
    : `Había ${formatCLP(found)}, con ${formatCLP(setAside)} de ventas sin subir que se apartaron`;

/** Where it is missing, whoever had the earlier till may still have it. */
export const noteOfMovedCash = (cash: number) =>
  cash > 0
    ? `${formatCLP(cash)} en efectivo los cobró la caja anterior sin conexión, y subieron a esta`
    : null;

/** Its customers may have it back, or whoever discarded the sale. */
export const noteOfDiscardedCash = (cash: number) =>
  cash > 0 ? `${DISCARDED_SALES} con ${formatCLP(cash)} en efectivo` : null;

/** In the drawer or not, nobody has booked it. */
export const noteOfUnheardAccounts = (accounts: readonly UnheardAccount[]) =>
  accounts.length > 0
    ? `Sin respuesta: ${accounts.map(({ order, given }) => `${formatCLP(given)} de ${accountTitle(order)}`).join(', ')}`
    : null;

/** Who forgets to charge a card, or doesn't want to, has a drawer that balances. */
export const noteOfLoadedCards = (amount: number) =>
  amount > 0
    ? `Se cargaron ${formatCLP(amount)} a gift cards: tienen que estar entre lo cobrado`
    : null;

/** It may have come by transfer, or stayed with whoever took it. */
export const noteOfFeesApart = (amount: number) =>
  amount > 0 ? `Se registraron ${formatCLP(amount)} de reservas que no entraron a esta caja` : null;

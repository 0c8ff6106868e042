/*
 * Turns the refusal of an order into what staff read about it, and into whether somebody has to
 * decide or the cause may pass. Checks run from the specific to the general and the first match
 * answers: a wait that is already worded, a dish, the table, a passing cause, a missing till, then
 * permissions. What matches none of them gives null, which leaves the order to its next try.
 * Refusals about a dish get their text from `whyNotCooked`, which adds the name and, for the menu,
 * when it returns.
 */
import { extractErrorMessage } from '@/core/errors/errorMessage';
import { currentMenus } from '@/domain/catalog/menus/menuQueries';
import { nextSoldAt } from '@/domain/catalog/menus/nextSoldAt';
import { dishNamed } from '@/domain/orders/withDishName';
import { refusalOf } from '../../requests/refusal';
import type { OrderPart, QueuedSale } from '../storage/queuedSale';
import { SaleWaits } from './SaleWaits';
import type { Wait } from './whyItWaits';

/**
 * In lower case because they follow the dish's name and a colon. Without a name, `capital` raises
 * the first letter.
 */
const DISH_REFUSED = new Map([
  ['INSUFFICIENT_STOCK', 'no alcanza el stock'],
  ['PRODUCT_NOT_IN_ACTIVE_MENU', 'no está en la carta de ahora'],
  ['PRODUCT_NOT_AVAILABLE_AT_BRANCH', 'ya no se vende en esta sucursal'],
  ['PRODUCT_ONLINE_ONLY', 'ahora se vende solo online'],
]);

/** What ends without anybody deciding about the order. */
const PASSING = new Map([
  ['BRANCH_NOT_FOUND', 'Eliminaron la sucursal: el pedido sale cuando la restauren'],
  ['CASHIER_NOT_CLOCKED_IN', 'Falta marcar la entrada: el pedido sale después de eso'],
]);

/** Why an order doesn't reach the kitchen, for whoever has its guests in front of them. Null: it may at the next try. */
export function whyItIsHeldUp(sale: QueuedSale, refusal: unknown): Wait | null {
  // It has its text and obstacle already, so nothing is looked up by code. `needsDecision` comes
  // after the spread, so `known` can't unset it.
  if (refusal instanceof SaleWaits) {
    const { message: error, obstacle, known } = refusal;
    return { error, obstacle, ...known, needsDecision: true };
  }
  const { status, code = '', isAboutDish, needsOtherTill } = refusalOf(refusal);
  if (isAboutDish) {
    return { error: whyNotCooked(sale, refusal), obstacle: 'dish', needsDecision: true };
  }
  if (code === 'TABLE_ALREADY_OCCUPIED') {
    return { error: JUST_TAKEN, obstacle: 'account', needsDecision: true };
  }
  const passing = PASSING.get(code);
  if (passing) return { error: passing, isPassing: true };
  if (needsOtherTill) return { error: 'No hay caja abierta: el pedido sale cuando se abra una' };
  // Has to come after the checks by code, which answer whatever the status is. From here on, only
  // a lack of permission or approval is left.
  if (status !== 403) return null;
  return code === 'APPROVAL_REQUIRED'
    ? { error: 'Tiene un precio ingresado a mano, que aprueba un encargado', obstacle: 'price' }
    : { error: 'Lo manda quien tenga permiso en su sucursal' };
}

const JUST_TAKEN = 'En su mesa acaban de abrir otra cuenta: puede ser de otra gente';

/** "Ceviche: no alcanza el stock" */
export function whyNotCooked({ order, shown }: Partial<OrderPart>, refusal: unknown): string {
  const { code = '' } = refusalOf(refusal);
  const names = shown?.lines.map(({ name }) => name) ?? [];
  // When the refusal names no dish, an order with a single line leaves no doubt which one it is.
  // With several, the text goes without a name.
  const name = dishNamed(refusal, names) ?? (names.length === 1 ? names[0] : undefined);
  const text = DISH_REFUSED.get(code) ?? extractErrorMessage(refusal, { log: false }).title;
  // The position among the shown names is used as an index into the order's items, so both lists
  // must keep the same order. Of two lines with the same name, the first is taken.
  const item = order?.items[names.indexOf(name ?? '')];
  const isOffMenu = code === 'PRODUCT_NOT_IN_ACTIVE_MENU';
  const time = isOffMenu && item && nextSoldAt(currentMenus().menus, item.productId);
  const reason = time ? `${text}, vuelve ${time}` : text;
  return name ? `${name}: ${reason}` : capital(reason);
}

const capital = (text: string) => `${text.charAt(0).toUpperCase()}${text.slice(1)}`;

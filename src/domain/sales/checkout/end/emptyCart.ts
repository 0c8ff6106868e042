/*
 * Passes the store's clearOrder to giveUpCart rather than calling it here.
 */
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { giveUpCart } from './giveUpCart';

export const emptyCart = () => giveUpCart(useActiveOrderStore.getState().clearOrder);

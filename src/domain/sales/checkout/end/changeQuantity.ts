import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { giveUpCart } from './giveUpCart';

/** 0 takes the line out. The last one takes everything else of its sale along. */
export function changeQuantity(localId: string, quantity: number) {
  const { items, updateQuantity } = useActiveOrderStore.getState();
  const change = () => updateQuantity(localId, quantity);
  const isEmptied = quantity <= 0 && items.every((line) => line.localId === localId);
  if (isEmptied) giveUpCart(change);
  else change();
}

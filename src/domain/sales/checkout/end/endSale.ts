import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { takeFromCart } from '../../cart/takeFromCart';
import { isOfCart } from '../sale-record/currentSale';
import { useSentCarts } from '../sale-record/sentCarts';
import { storeCart } from '../sale-record/storeBeforeSending';
import type { SaleProgress } from '../sale-record/types';

/** Empties the cart of what was sold, and of nothing else: somebody may have gone on with it. */
export async function endSale() {
  const [sold] = useSentCarts.getState().carts;
  takeSold(sold);
  await storeCart();
  // Not earlier: a crash would bring the cart back, and without this record it would be sold again.
  useSentCarts.setState(({ carts }) => ({
    carts: carts.filter((one) => sold && !isOfCart(sold.tenantId, one)),
  }));
}

function takeSold(sold: SaleProgress | undefined) {
  const { committedOfflineId, tenantId, setAside, clearOrder } = useActiveOrderStore.getState();
  if (!sold || committedOfflineId === sold.cartId) return clearOrder();
  forgetUnfinished(sold);
  if (tenantId === sold.tenantId) return takeFromCart(sold.lines);
  const { [sold.tenantId ?? '']: cart, ...others } = setAside;
  if (cart?.committedOfflineId === sold.cartId) {
    useActiveOrderStore.setState({ setAside: others });
  }
}

/** Another window of the app may have left it to its branch while it was charged here. */
const forgetUnfinished = ({ cartId }: SaleProgress) =>
  useActiveOrderStore.setState(({ unfinished }) => ({
    unfinished: unfinished.filter(({ sentAs }) => !sentAs.includes(cartId)),
  }));

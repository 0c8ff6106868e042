import { withDishName } from '@/domain/orders/withDishName';
import { useActiveOrderStore } from '../../cart/activeOrderStore';

/** A refusal of the cart, led by the line that it is about. */
export const refusalOfLine = (error: unknown, text: string): string =>
  withDishName(
    error,
    useActiveOrderStore.getState().items.map(({ name }) => name),
    text,
  );

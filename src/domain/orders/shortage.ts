import type { PosOrderItemDto } from './types';

export type OrderedLine = Pick<
  PosOrderItemDto,
  'productId' | 'quantity' | 'bundleComponentSelections'
> & {
  variantId?: string | null;
  /** Missing on what the cart sends. */
  productNameSnapshot?: string;
};

type Explain = (refusal: unknown, lines: readonly OrderedLine[]) => Promise<unknown>;

let explain: Explain = async (refusal) => refusal;

/** For start-up: the stock stands above this layer. */
export const setShortageExplainer = (next: Explain) => {
  explain = next;
};

/** A refusal of lines for want of stock, with what is short, as far as that can be found out. */
export const withShortage: Explain = (refusal, lines) => explain(refusal, lines);
